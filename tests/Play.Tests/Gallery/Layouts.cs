using Engine;
using Pelko.UI;

namespace Play.Tests;

static partial class Gallery
{
    const string LayoutPage = """
        <Node name="frame">
          <Rect/>
          <Frame/>
          <Node name="background"> <Rect anchors="0 0 1 1"/> <Image takesTouches="false"/> </Node>
          <Node name="content"> <Rect anchors="0 0 1 1" size="-96 -200"/> <ColumnLayout align="Top"/> <UColumn/> </Node>
        </Node>
        """;

    const string FlexRow = """
        <Node name="row">
          <Rect size="984 132"/>
          <Image sprite="patches/row"/> <ThemeImage themeSo="Themes/Surface"/>
          <FlexibleRow _spacing="16"/>
          <Node name="one"> <Rect size="96 96"/> <Image sprite="patches/knob" color="#F4BB49"/> <FlexChild/> </Node>
          <Node name="two"> <Rect size="160 96"/> <Image sprite="patches/knob" color="#F29A55"/> <FlexChild/> </Node>
          <Node name="three"> <Rect size="96 96"/> <Image sprite="patches/knob" color="#BBA0EA"/> <FlexChild/> </Node>
        </Node>
        """;

    const string MeasuredTile = """
        <Node name="measured">
          <Rect/>
          <Image sprite="patches/row"/> <ThemeImage themeSo="Themes/Inset"/>
          <DesignAdapter/>
          <DesignSpec>
            <DesignTargetSpec targetRectFrame="@">
              <AdaptationRule measureType="AspectWidthSize" sizeValue="540 300"/>
            </DesignTargetSpec>
          </DesignSpec>
        </Node>
        """;

    /// <summary>Rows that spread their children in each way and share room by weights, then half the screen's width as a design has it.</summary>
    static void Layouts(Node page)
    {
        var frame = Template.Parse(LayoutPage, "gallery").Instantiate(page).Get<Frame>()!;
        frame.UpdateLayout();
        frame.SetBackground(null);
        var column = frame.ContentRect.Get<UColumn>()!;
        (column.Spacing, column.Alignment) = (24, TextAlign.Top);
        foreach (var alignment in Enum.GetValues<MainAxisAlignment>())
            AddRow().mainAxisAlignment = alignment;
        var shared = AddRow();
        shared.Node.Find<FlexChild>("one")!.Weight = 1;
        shared.Node.Find<FlexChild>("three")!.Weight = 2;
        Template.Parse(MeasuredTile, "gallery").Instantiate(column.Node);

        FlexibleRow AddRow()
        {
            var row = Template.Parse(FlexRow, "gallery").Instantiate();
            column.AddChild(row);
            return row.Get<FlexibleRow>()!;
        }
    }
}
