/*
 * Checks how records read from JSON become shared objects by id, how their manager reports them,
 * and which values are written or taken over. The constructor subscribes to the three events of
 * the manager and notes each in m_Heard, so tests compare their exact order. Read uses the
 * serializer settings of the client, on which the merging depends. A second manager for the same
 * record type is refused, so the one of an earlier test must be gone when the next test starts.
 */
using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Requests;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Game.Tests.Backend;

public sealed class EntityTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly List<string> m_Heard = [];
    readonly EntityManager<MailDataData> m_Mails = new();

    public EntityTests()
    {
        m_Mails.OnEntityAdded += m => m_Heard.Add($"added {m.Id}");
        m_Mails.OnEntityUpdated += m => m_Heard.Add($"updated {m.Id}");
        m_Mails.OnEntityRemoved += m => m_Heard.Add($"removed {m.Id}");
    }

    public void Dispose() => m_Game.Dispose();

    static T Read<T>(string json) => JsonConvert.DeserializeObject<T>(json, GraphContext.CreateJsonSerializerSettings())!;

    /// <summary>
    /// The second text spells the key as ID and still finds the first object. Null leaves title and
    /// isClaimed alone, false does replace isRead, and a list that is sent replaces the old one, so
    /// two rewards become the single 3. Three reads give one added and two updated.
    /// </summary>
    [Fact]
    public void A_record_read_twice_is_one_object_that_keeps_what_was_not_sent()
    {
        var mail = Read<MailDataData>("""{"id":"a","title":"Hi","isRead":true,"isClaimed":true,"rewardsList":[{"amount":1},{"amount":2}]}""");
        var again = Read<MailDataData>("""{"ID":"a","title":null,"isRead":false,"isClaimed":null,"rewardsList":[{"amount":3}]}""");
        Assert.Same(mail, again);
        Assert.Equal(("Hi", false, true), (mail.Title, mail.IsRead, mail.IsClaimed));
        Assert.Equal([3], mail.RewardsList!.Select(r => r.Amount));
        Read<MailDataData>("""{"id":"a","rewardsList":null}""");
        Assert.Single(mail.RewardsList!);
        Assert.Equal(["added a", "updated a", "updated a"], m_Heard);
        Assert.Same(mail, m_Mails.ExistingEntities["a"]);
    }

    [Theory]
    [InlineData("""{"id":7}""")]
    [InlineData("""{"id":null}""")]
    public void An_id_must_be_text(string json) =>
        Assert.Equal("Entity Id is not a string", Assert.Throws<JsonSerializationException>(() => Read<MailDataData>(json)).Message);

    [Fact]
    public void Removing_tells_once_and_a_return_is_heard_once()
    {
        var mail = new MailDataData("b");
        mail.RegisterToManager();
        Assert.True(EntityManager.Remove(mail));
        Assert.False(EntityManager.Remove(mail));
        mail.RegisterToManager();
        // Coming back must not link the record to the manager twice: one call gives one "updated
        // b".
        mail.FireOnUpdated();
        Assert.Equal(["added b", "removed b", "added b", "updated b"], m_Heard);
        // The id b is held by another object by now, so a new object cannot register under it.
        Assert.Throws<ArgumentException>(new MailDataData("b").RegisterToManager);
        Assert.Throws<ArgumentException>(() => new EntityManager<MailDataData>());
    }

    [Fact]
    public void A_manager_does_not_keep_what_is_gone()
    {
        var gone = Pass();
        GC.Collect();
        Assert.False(gone.IsAlive);

        // The record lives in a method of its own that is not inlined, so no local of the test
        // holds it during the collection. The event handlers keep only texts, not the record.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Pass()
        {
            var mail = new MailDataData("c");
            mail.RegisterToManager();
            mail.Dispose();
            return new WeakReference(mail);
        }
    }

    [Fact]
    public void Defaults_neither_go_out_nor_overwrite()
    {
        var known = new Counter { Flag = true, Count = 5, Maybe = true, Span = new TimeSpan(1, 30, 0) };
        Assert.Equal("""{"flag":true,"count":5,"maybe":true,"span":"PT1H30M"}""", Write(known));
        Assert.Equal("""{"maybe":false}""", Write(new Counter { Maybe = false }));
        // False and 0 are skipped for plain members, so Flag stays true and Count stays 5, while
        // the nullable Maybe does take false. A member that has to carry false or 0 must therefore
        // be nullable.
        JsonConvert.PopulateObject("""{"flag":false,"count":0,"maybe":false,"span":null}""", known, GraphContext.CreateJsonSerializerSettings());
        Assert.Equal((true, 5, false, new TimeSpan(1, 30, 0)), (known.Flag, known.Count, known.Maybe, known.Span));

        static string Write(object o) => JsonConvert.SerializeObject(o, GraphContext.CreateJsonSerializerSettings());
    }

    sealed class Counter
    {
        public bool Flag { get; set; }
        public int Count { get; set; }
        public bool? Maybe { get; set; }
        public TimeSpan? Span { get; set; }
    }
}
