/*
 * Tries tabs and card lists inside a real menu state of the running shell. PanelsState loads the
 * gallery's prefab and, once that has arrived, builds a TabsRenderer whose tabs each hold a
 * CardTab with a list of four cards. The constructor sets this state and waits until Tabs exists,
 * as the tests and List read it directly. Go, Press and Click act on the panels and let frames run
 * before the result is looked at.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Game.Tests.App;

/// <summary>Tabs and lists of cards, on the gallery's menu.</summary>
public sealed class PanelTests : IDisposable
{
    sealed class PanelsState() : MenuState("Panels")
    {
        /// <summary>
        /// Null until the prefab is loaded; the constructor polls it to know when the tests may
        /// begin.
        /// </summary>
        public TabsRenderer Tabs = null!;

        public override void Enter()
        {
            (m_PrefabPath, m_LogUnregisteredObjects) = ("Gallery/", false);
            LoadPrefab(EBundle.UI);
            base.Enter();
        }

        protected override void OnPrefabLoaded(string name)
        {
            Tabs = AddStateRenderer<TabsRenderer>(m_GuiPrefab, "TabsArea");
            // The method is handed over as a factory, so the renderer makes a CardTab for the tabs
            // it finds.
            Tabs.RegisterTabs(Tabs.AddContent<CardTab>);
        }
    }

    sealed class CardTab : TabsContentRenderer
    {
        public CardList List = null!;

        protected override void OnSetRoot()
        {
            base.OnSetRoot();
            List = AddStateRenderer<CardList>("List");
            List.Initialize(["star", "eye", "potion", "map"], mode: ESelectionMode.Normal);
        }

        /// <summary>
        /// Builds a second set of tabs inside this one. Each name gets a toggle and a content
        /// object of the same name, and both must exist before the renderer is made and registers
        /// them.
        /// </summary>
        public TabsRenderer AddTabs(params string[] names)
        {
            var area = new SceneObject("TabsArea", Root);
            SceneObject tabs = new("Tabs", area), contents = new("TabContents", area);
            foreach (string name in names)
            {
                new SceneObject(name, tabs).Add<Toggle>();
                _ = new SceneObject(name, contents);
            }
            var renderer = AddStateRenderer<TabsRenderer>(area);
            renderer.RegisterTabs(renderer.AddContent<Page>);
            return renderer;
        }
    }

    sealed class Page : TabsContentRenderer;

    sealed class CardList : CardListRenderer<string, Card, Card>;

    sealed class Card : BaseCardRenderer<string>
    {
        /// <summary>
        /// The object takes the name of its data.
        /// </summary>
        protected override void OnDataChanged() => Root!.Name = Data;
    }

    readonly ShellGame m_Shell = new();
    readonly PanelsState m_State = new();

    public PanelTests()
    {
        m_Shell.Fsm.SetVolatileState(m_State);
        m_Shell.Game.Until(() => m_State.Tabs != null);
        m_Shell.Game.Seconds(0.5);
    }

    /// <summary>
    /// Follows the selected tab, so after a change of tab it is another list.
    /// </summary>
    CardList List => ((CardTab)m_State.Tabs.CurrentSelectedTab!).List;

    public void Dispose() => m_Shell.Dispose();

    /// <summary>
    /// Weapons is the first tab and Gifts the last. The counter ends at 1 because going around does
    /// not raise the event; only the step that was held back does.
    /// </summary>
    [Fact]
    public void Tabs_go_around_unless_told_not_to()
    {
        var tabs = m_State.Tabs;
        int ends = 0;
        tabs.OnTryToMoveOutboundTab += () => ends++;
        Go(tabs.GoPrevTab, "Gifts");
        Go(tabs.GoNextTab, "Weapons");
        tabs.AllowCyclicTabsNavigation = false;
        Go(tabs.GoPrevTab, "Weapons");
        Assert.Equal(1, ends);
        Go(() => tabs.GoToTab(1), "Creatures");
        Assert.Single(tabs.TabsContentRenderers, t => t.TQActive);
    }

    [Fact]
    public void A_pads_bumper_turns_the_outer_tabs_alone()
    {
        var inner = ((CardTab)m_State.Tabs.CurrentSelectedTab!).AddTabs("Hats", "Shoes");
        Go(() => Press(EKey.PageDown), "Creatures");
        // The inner tabs are still at their first, so one press was not heard by both sets.
        Assert.Equal("Hats", inner.CurrentSelectedTab!.Root!.Name);
    }

    [Fact]
    public void One_card_is_chosen_or_several()
    {
        Click("eye");
        Click("map");
        Assert.Equal(["map"], List.SelectedCards);
        Assert.False(List.CardsToRenderer["eye"].Selected);
        // Changing the mode keeps what was selected, so map is still first when eye joins it.
        List.SelectionMode = ESelectionMode.Multiple;
        Click("eye");
        Assert.Equal(["map", "eye"], List.SelectedCards);
        Click("map");
        Assert.Equal(["eye"], List.SelectedCards);
    }

    [Fact]
    public void A_list_that_opens_empty_keeps_its_mode_and_listeners()
    {
        var added = new List<string>();
        // Initialised a second time, now without cards: the mode and the listener must hold for
        // the cards assigned afterwards.
        List.Initialize([], mode: ESelectionMode.Multiple, onCardAdded: card => added.Add(card.Data));
        Assert.Empty(List.CardsToRenderer);
        List.Cards = ["eye", "map"];
        Click("eye");
        Click("map");
        Assert.Equal(["eye", "map"], added);
        Assert.Equal(["eye", "map"], List.SelectedCards);
    }

    [Fact]
    public void Cards_are_sorted_and_filtered_without_changing_the_data()
    {
        // Sorts by the name of a property. The lengths are star 4, eye 3, potion 6 and map 3, and
        // eye stays before map as in the data.
        List.Sort("Length");
        Assert.Equal(["eye", "map", "star", "potion"], Shown());
        // The filter leaves star and potion, which are then ordered by their text.
        List.ApplyFilterAndSortingOnCards(data => data.Length > 3, data => data, ascending: true);
        Assert.Equal(["potion", "star"], Shown());
        Assert.Equal(["star", "eye", "potion", "map"], List.Cards);
    }

    void Go(Action move, string tab)
    {
        move();
        m_Shell.Game.Seconds(0.5);
        Assert.Equal(tab, m_State.Tabs.CurrentSelectedTab!.Root!.Name);
    }

    void Press(EKey key)
    {
        World.Get<InputDevices>().Tell(key, true);
        m_Shell.Game.Frames(2);
        World.Get<InputDevices>().Tell(key, false);
    }

    void Click(string card)
    {
        // Flips the toggle itself without the pointer, so a second click on a card turns it off
        // again.
        var toggle = List.CardsToRenderer[card].CardToggle!;
        toggle.IsOn = !toggle.IsOn;
        m_Shell.Game.Seconds(0.5);
    }

    /// <summary>
    /// Reads the cards as a player sees them: hidden ones are left out and the order is that of the
    /// siblings, not of the dictionary.
    /// </summary>
    IEnumerable<string> Shown() => List.CardsToRenderer.Values.Where(c => c.Root!.Active).OrderBy(c => c.Root!.SiblingIndex).Select(c => c.Data);
}
