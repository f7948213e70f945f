using Engine;
using Pelko.UI;

namespace Play.Tests;

static partial class Gallery
{
    static void Texts(Node page)
    {
        float top = 700;
        foreach (var key in new[] { "common/play", "rate/advice_thank_desc", "One two three four five six seven eight nine ten. Many more words than three lines can hold: they shrink until all of them can be read in the room that there is." })
        {
            var text = PelkoAssetManager.GetComponent<AutoSizeText>("ui/text", page)!;
            text.Node.Add<Image>().Color = Color.White.WithAlpha(0.1f);
            text.rectFrame.Pivot = new(0.5f, 1);
            text.rectFrame.AnchoredPosition = new(0, top);
            text.enableShadow = key == "common/play";
            text.Init(new AutoSizeTextProps { textContentKey = key });
            text.Refresh();
            top -= text.CalculatedHeight + 40;
        }
    }
}
