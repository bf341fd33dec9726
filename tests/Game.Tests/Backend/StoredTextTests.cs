/*
 * Checks how a record takes its members from separate texts by key, and how SerializationHelper
 * turns it back into such texts. ReadData reads each text by the type of its member, so a text may
 * be JSON or a bare word. Record starts with defaults such as Level 1 and Steps 7, which show when
 * a text was not taken over.
 */
using Newtonsoft.Json;
using PawBrawl.Online.Modules;
using TQGame.Json;

namespace PawBrawl.Game.Tests.Backend;

/// <summary>Records out of the texts that the services keep by key, and back.</summary>
public sealed class StoredTextTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    enum EMood { Calm, Wild }

    sealed class Record : PlayFabDataDeserializer
    {
        public string? Name { get; private set; }
        public int Level { get; set; } = 1;
        public EMood Mood { get; set; } = EMood.Wild;
        public List<int> Steps { get; set; } = [7];
        [JsonProperty("COLOR")] public Color? Tint { get; set; }
    }

    [Fact]
    public void Each_text_fills_its_member_and_one_that_is_damaged_harms_no_other()
    {
        var record = new Record();
        record.ReadData(new Dictionary<string, string>
        {
            ["Name"] = "1e5", ["Level"] = "{broken", ["Mood"] = "Calm", ["Steps"] = "[1,2]", ["COLOR"] = """{"r":1,"g":0,"b":0,"a":1}""", ["Unknown \"key\""] = "x",
        });
        // Name stays the text 1e5 and does not become a number, and Level keeps its default 1.
        // Only Level is listed in Unread; the unknown key is passed over.
        Assert.Equal(("1e5", 1, EMood.Calm, new Color(1, 0, 0)), (record.Name, record.Level, record.Mood, record.Tint));
        Assert.Equal([1, 2], record.Steps);
        Assert.Equal(["Level"], record.Unread.Keys);
        m_Game.TakeErrors();
    }

    [Fact]
    public void What_is_written_reads_the_same_again()
    {
        var record = new Record { Level = 3, Mood = EMood.Calm, Steps = [4], Tint = new Color(0, 0.5f, 1, 0.25f) };
        // Name has a private setter, so it is filled through ReadData. The text "null" must stay a
        // word and not turn into a missing value.
        record.ReadData([new("Name", "null")]);
        var texts = SerializationHelper.SerializeAsDictionary(record)!;
        Assert.Equal(["COLOR", "Level", "Mood", "Name", "Steps"], texts.Keys.Order());
        var copy = new Record();
        copy.ReadData(texts);
        // The copy began with other values, so the texts match only if each member was read back.
        Assert.Equal(JsonConvert.SerializeObject(texts), JsonConvert.SerializeObject(SerializationHelper.SerializeAsDictionary(copy)));
        Assert.Equal("null", copy.Name);
    }

    /// <summary>
    /// A text that is JSON by itself goes in bare; another gets quotes, with those inside it
    /// escaped. The empty text stands for having no pairs at all.
    /// </summary>
    [Theory]
    [InlineData("", "{}")]
    [InlineData("3", """{"key" : 3}""")]
    [InlineData("hello", """{"key" : "hello"}""")]
    [InlineData("say \"hi\"", """{"key" : "say \"hi\""}""")]
    [InlineData("[1]", """{"key" : [1]}""")]
    public void Texts_join_into_one_object(string text, string json) =>
        Assert.Equal(json, SerializationHelper.FakeJsonFromDic(text.Length > 0 ? [new("key", text)] : []));
}
