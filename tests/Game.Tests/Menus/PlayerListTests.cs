/*
 * Fills the friends' list with 1000 players and checks that cards exist just around the visible
 * part, whatever is scrolled, sorted, filtered or removed. ListState loads the list's prefab as a
 * menu state and builds the renderer once it has arrived; the constructor waits for that. Shown
 * lets some frames pass and then reads the names from the existing cards.
 */
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Game.Tests.App;
using PawBrawl.Menus.Friends;
using PawBrawl.Menus.Profile;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Game.Tests.Menus;

/// <summary>More players than anybody has friends, in the friends' list.</summary>
public sealed class PlayerListTests : IDisposable
{
    sealed class ListState() : MenuState("FriendTab")
    {
        /// <summary>
        /// Null until the prefab has been loaded, which is what the constructor waits for.
        /// </summary>
        public FriendSlotListRenderer? List;

        public override void Enter()
        {
            (m_PrefabPath, m_LogUnregisteredObjects) = ("PawBrawl/Menu/MainLobby/FriendMenu/", false);
            // The prefab's path is set just before, because loading needs it.
            LoadPrefab(EBundle.UI);
            base.Enter();
        }

        protected override void OnPrefabLoaded(string name)
        {
            m_GuiPrefab!.SetActive(true);
            List = AddStateRenderer<FriendSlotListRenderer>(m_GuiPrefab);
            // Levels run against the numbers: Player000 has 1000 and Player999 has 1. The first
            // 500 have no user name and the rest share one, so sorting by it leaves ties for the
            // second key to settle.
            List.Initialize([.. Enumerable.Range(0, 1000).Select(static i => new PublicProfileData { PlayFabId = "P" + i, PlayFabDisplayName = $"Player{i:000}", Level = 1000 - i, TarvoUserName = i < 500 ? null : "user" })]);
        }
    }

    readonly ShellGame m_Shell = new();
    readonly ListState m_State = new();

    public PlayerListTests()
    {
        m_Shell.Fsm.SetVolatileState(m_State);
        m_Shell.Game.Until(() => m_State.List != null);
        m_Shell.Game.Seconds(0.5);
    }

    FriendSlotListRenderer List => m_State.List!;

    /// <summary>By the names on the cards, in the order in which they are seen.</summary>
    List<string> Shown
    {
        get
        {
            // The cards follow the scroll position and the sorting as frames run, so without these
            // frames the old cards would be read.
            m_Shell.Game.Frames(5);
            return [.. List.CardsToRenderer.OrderBy(static entry => entry.Value.Root!.SiblingIndex).Select(static entry => entry.Key.PlayFabDisplayName!)];
        }
    }

    public void Dispose() => m_Shell.Dispose();

    [Fact]
    public void Only_cards_near_the_view_exist_and_the_rest_comes_by_scrolling()
    {
        Assert.InRange(Shown.Count, 8, 40);
        Assert.Equal("Player000", Shown[0]);
        var scroll = List.Root!.Get<ScrollView>()!;
        float height = scroll.Content!.Height;
        // A vertical position of 0 is the end of the list and 1 its beginning.
        scroll.NormalizedPosition = new(0, 0);
        Assert.Equal("Player999", Shown[^1]);
        // The height stays the same at the other end, so it does not depend on which cards happen
        // to exist.
        Assert.Equal(height, scroll.Content.Height);

        // Guests have no user name.
        List.Sort("TarvoUserName", "Level", ascending: false);
        scroll.NormalizedPosition = new(0, 1);
        // Going down, those with a user name come first, and among them Player500 has the highest
        // level, 1000 - 500 = 500.
        Assert.Equal("Player500", Shown[0]);
        List.Sort("Level");
        scroll.NormalizedPosition = new(0, 1);
        Assert.Equal("Player999", Shown[0]);
        // Ten names end in 77, from Player077 to Player977. The order by level still holds, so the
        // highest number comes first.
        List.ApplyFilterOnCards(static player => player.PlayFabDisplayName!.EndsWith("77"), recreate: false);
        Assert.Equal(["Player977", "Player877", "Player777"], Shown.Take(3));
        List.RemoveCard(List.Cards.Find(static player => player.PlayFabDisplayName == "Player877")!);
        Assert.Equal(["Player977", "Player777"], Shown.Take(2));
        // Removing takes the player out of the whole list, 1000 - 1, and out of the filtered view,
        // 10 - 1.
        Assert.Equal((999, 9), (List.Cards.Count, Shown.Count));
    }

    [Theory]
    [InlineData(0.12345f, "12.3%")]
    [InlineData(0.0125f, "1.2%")]        // halves go to the even number
    [InlineData(0.5f, "50%")]
    public void Shares_have_one_decimal_where_they_need_it(float share, string shown) => Assert.Equal(shown, PlayerProfileBuddyRenderer.Percentage(share));
}
