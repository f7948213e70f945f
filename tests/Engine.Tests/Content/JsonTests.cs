using System.Numerics;

namespace Engine.Tests;

public class JsonTests
{
    public class Inner
    {
        public int a = 1;
        public int b = 2;
    }

    public class Record
    {
        public int zeta = 5;
        public string text = "";
        public Mood mood;
        public Inner inner = new();
        public List<int> list = [1, 2, 3];
        public Color color = Color.White;
        public Vector2 place;
        [Authored] float hidden = 1;
        [System.Text.Json.Serialization.JsonIgnore] public int running = 9;

        public float Hidden() => hidden;
    }

    [Fact]
    public void RecordsAreWrittenCompactlyInTheirOrderAndReadLeniently()
    {
        var record = new Record { text = "<é'\">", mood = Mood.Merry, place = new Vector2(1.5f, -2), color = new Color(1, 0, 0, 0) };
        var text = Json.Write(record);
        Assert.Equal("""{"zeta":5,"text":"<é'\">","mood":1,"inner":{"a":1,"b":2},"list":[1,2,3],"color":"#00FF0000","place":"1.5 -2","hidden":1}""", text);
        Assert.Equal(text, Json.Write(Json.Read<Record>(text)));
        var lenient = Json.Read<Record>("""{"zeta":"12","mood":"Merry","unknown":{},"hidden":3, /* note */ }""");
        Assert.Equal((12, Mood.Merry, 3f, 9), (lenient.zeta, lenient.mood, lenient.Hidden(), lenient.running));
    }

    [Fact]
    public void OverwritingChangesWhatTheTextHoldsAndNothingWhenItIsWrong()
    {
        var record = new Record { zeta = 1, inner = new Inner { a = 10, b = 20 } };
        var (inner, before) = (record.inner, Json.Write(record));
        foreach (var wrong in new[] { """{"zeta":7,"list":[1,"x"]}""", """{"zeta":7,"text":""", "", "null", "[1]", "7" })
            Assert.Throws<FormatException>(() => Json.Overwrite(wrong, record));
        Assert.Equal(before, Json.Write(record));
        Json.Overwrite("""{"zeta":"7","list":[4],"inner":{"b":21}}""", record);
        Assert.Equal((7, 10, 21, "4"), (record.zeta, record.inner.a, record.inner.b, string.Join(' ', record.list)));
        Assert.Same(inner, record.inner);
    }

    [Fact]
    public void FaultsSayWhereAndWhat()
    {
        var fault = Assert.Throws<FormatException>(() => Json.Read<Record>("{\n  \"zeta\": 1,\n  \"mood\": \"Mad\"\n}", "saved.json"));
        Assert.StartsWith("saved.json(3,", fault.Message);
        Assert.Contains("mood: one of Calm, Merry", fault.Message);
        fault = Assert.Throws<FormatException>(() => Json.Read<Dictionary<string, string>>("""{ "level/won": "Won" "level/lost": "Lost" }""", "en.json"));
        Assert.Contains(": ['level/won']: ", fault.Message);
    }
}
