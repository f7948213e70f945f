using Engine;

namespace Pelko.UI;

// Measures for those who draw dialogs of their own, in units of the design.

public static class UIDialogDefine
{
    public const float DIALOG_WIDTH = 984;
}

public static class UIDialogsTitleDefine
{
    public const int FONT_LINE_MAX = 2;
    public const int FONT_SIZE_L2 = 76, FONT_SIZE_L3 = 70;
    public const float FONT_LINE_SPACE_L2 = 1, FONT_LINE_SPACE_L3 = 1;
    public const float FONT_LINE_HEIGHT_L2 = 92, FONT_LINE_HEIGHT_L3 = 85;
    public const float MARGIN_TOP = 104, MARGIN_TOP_BANNER = 48;
    public const float WIDTH = 840, HEIGHT = 85;
}

public static class UIDialogsInfoDefine
{
    public const int FONT_LINE_MAX = 5;
    public const int FONT_SIZE_L2 = 62, FONT_SIZE_L3 = 52;
    public const float FONT_LINE_SPACE_L2 = 1.3f, FONT_LINE_SPACE_L3 = 1.3f;
    public const float FONT_LINE_HEIGHT_L2 = 86, FONT_LINE_HEIGHT_L3 = 80;
    public const float WIDTH = 840, HEIGHT = 160;
}

public static class UIDialogContentDefine
{
    public const float BODY_HEIGHT = 480, BODY_WIDTH = 984;
}

public static class UIDialogTopBannerDefine
{
    public const float BODY_HEIGHT = 480, BODY_WIDTH = 984;
}

public static class UIButtonDefine
{
    public const int FONT_SIZE_L2 = 80, FONT_SIZE_L3 = 68, FONT_SIZE_L4 = 62;
    public const int BUTTON_HEIGHT_L2 = 188, BUTTON_HEIGHT_L3 = 164;
    public const int BUTTON_WIDTH_L2 = 840, BUTTON_WIDTH_L3 = 640, BUTTON_WIDTH_L4 = 540, BUTTON_WIDTH_L5 = 405, BUTTON_WIDTH_704 = 704;
    public const int BUTTON_ELEMENT_GROUP_MAX_WIDTH_L2 = 784, BUTTON_ELEMENT_GROUP_MAX_WIDTH_L3 = 584;
    public static readonly Color BACKGROUND_COLOR = Color.Parse("#287AE5"), SECONDARY_FONT_COLOR = BACKGROUND_COLOR;
}

/// <summary>Buttons of two parts.</summary>
public static class UIButtonPartDefine
{
    public const float PART_WIDTH = 360, PART_HEIGHT = 120, GAP_WIDTH = 8;
    public const float FIRST_PART_PERCENT = 0.55f, SECOND_PART_PERCENT = 0.45f;
    public const float HORIZONTAL_MARGIN_L1 = 28, HORIZONTAL_MARGIN_L2 = 16;
}

/// <summary>What stays free around a dialog.</summary>
public static class UIDialogViewDefine
{
    public const float VIEW_LEFT_SIDE = 48, VIEW_RIGHT_SIDE = 48, VIEW_TOP_SIDE = 64, VIEW_BOTTOM_SIDE = 64;

    /// <summary>Below all of it.</summary>
    public const float SCREEN_HEIGHT_DIFFERENCE = 156;
}

/// <summary>Colours that tell the parts of a dialog apart while it is drawn.</summary>
public static class DebugModeConstants
{
    public static readonly Color DIALOG_BACKGROUND_COLOR = new(0.5f, 0.5f, 0.5f), OPERATION_BACKGROUND_COLOR = DIALOG_BACKGROUND_COLOR;
    public static readonly Color TOPBANNER_BACKGROUND_COLOR = new(0, 0, 1), CONTENT_BACKGROUND_COLOR = TOPBANNER_BACKGROUND_COLOR;
    public static readonly Color TITLE_BACKGROUND_COLOR = new(0, 1, 0), INFO_BACKGROUND_COLOR = TITLE_BACKGROUND_COLOR;
    public static readonly Color BUTTON_BACKGROUND_COLOR = new(0, 1, 1);
}
