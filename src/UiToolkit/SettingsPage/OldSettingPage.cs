using Engine;

namespace Pelko.UI;

/// <summary>The ground of a page whose host fills it.</summary>
public sealed class OldSettingPage : PelkoUIBase
{
    public Rect? root;
    public string PageTitle = "";
    public List<SettingItem> Items = [];
    public bool SubPage;

    /// <summary>Puts neighbours that ask for dividers into one group.</summary>
    public static List<SettingItem> RebuildItems(IEnumerable<SettingItem> items) => GroupSetting.Join(items, static item => item.HasDivider, least: 2);

    /// <summary>Fits the page to what no notch covers.</summary>
    public void UpdateLayout()
    {
        float scale = UIUtils.GetDeviceType() == DeviceType.Pad
            ? (float)UIDefine.PAD_SCREEN_DESIGN_HEIGHT / Screen.Height
            : (float)UIDefine.PHONE_SCREEN_DESIGN_WIDTH / Screen.Width;
        var safe = UIUtils.GetDeviceSafeArea();
        rectFrame.AnchoredPosition = new(0, -scale * (Screen.Height - safe.Bottom) / 2);
        rectFrame.SetSize(scale * safe.Width, scale * safe.Bottom);
    }

    public void Dispose() => Node.Destroy();
}
