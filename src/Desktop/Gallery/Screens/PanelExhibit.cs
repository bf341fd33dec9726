using System.Collections.Frozen;
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.Machines;
using PawBrawl.Framework.Objects;
using PawBrawl.Services.Input;
using PawBrawl.Services.Packages;
using PawBrawl.Services.Screens;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>A menu as the game has them: tabs with lists of cards, for mouse, keys and pad.</summary>
public sealed class PanelExhibit : Exhibit
{
    static readonly FrozenDictionary<string, string[]> s_Choices = new Dictionary<string, string[]>
    {
        ["Weapons"] = ["sword", "bolt", "flame", "potion", "shield", "skull", "shard", "star"],
        ["Creatures"] = ["paw", "egg", "heart", "eye", "shield", "voduz"],
        ["Gifts"] = ["crystal", "gem", "gift", "crown", "trophy", "heart", "hourglass", "banner", "music", "map", "clock", "rank", "friends", "eye"],
    }.ToFrozenDictionary();

    /// <summary>Runs a machine outside of the game.</summary>
    sealed class Machine : TQBehaviour
    {
        public FSM Fsm { get; } = new("Gallery");

        protected override void OnCreate()
        {
            base.OnCreate();
            ComponentContainer.AddExistingTQComponent(Fsm);
        }
    }

    sealed class PanelsState() : MenuState("Panels")
    {
        public override void Enter()
        {
            (m_PrefabPath, m_LogUnregisteredObjects) = ("Gallery/", false);
            LoadPrefab(EBundle.UI);
            base.Enter();
        }

        protected override void OnPrefabLoaded(string name)
        {
            var tabs = AddStateRenderer<TabsRenderer>(m_GuiPrefab, "TabsArea");
            tabs.RegisterTabs(tabs.AddContent<ChoiceTab>);
            tabs.OnTabChanged += tab => Log.Info($"Tab: {tab.Root!.Name}");
        }
    }

    sealed class ChoiceTab : TabsContentRenderer
    {
        protected override void OnSetRoot()
        {
            base.OnSetRoot();
            var list = AddStateRenderer<ChoiceList>("List");
            list.OnCardSelectionChanged += (card, on) => Log.Info($"{card.Data}: {(on ? "on" : "off")}");
            list.Initialize([.. s_Choices[Root!.Name]], mode: Root.Name == "Gifts" ? ESelectionMode.Multiple : ESelectionMode.Normal);
        }
    }

    sealed class ChoiceList : CardListRenderer<string, ChoiceCard, ChoiceCard>;

    sealed class ChoiceCard : BaseCardRenderer<string>
    {
        protected override void OnDataChanged()
        {
            Root!.Name = Data;
            Root.Find("Icon")!.Get<Image>()!.Icon = Data;
            Root.Find("Label")!.Get<Text>()!.Value = char.ToUpperInvariant(Data[0]) + Data[1..];
        }
    }

    public override IEnumerable<string> Names => ["Menu"];

    public override void Show(string name)
    {
        if (World.Find(nameof(ERoot.Canvas)) == null) Finder.AddRoot(ERoot.Canvas, new SceneObject(nameof(ERoot.Canvas)).Add<Canvas>().Object);
        if (World.Find(nameof(InputManager)) == null)
        {
            GallerySheets.Open();
            _ = InputManager.Instance;
        }
        var fsm = new SceneObject("Machine").Add<Machine>().Fsm;
        fsm.RegisterState(new PanelsState());
        AssetLoader.LoadAssetPackageAsync(EBundle.UI, _ => fsm.SetState("Panels"), persistent: true);
    }
}
