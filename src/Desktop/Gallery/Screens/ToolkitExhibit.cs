using System.Numerics;
using PawBrawl.App.Boot;
using PawBrawl.App.Collectables;
using PawBrawl.App.PopUps;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.Extensions;
using PawBrawl.Framework.Objects;
using PawBrawl.Framework.Texts;
using PawBrawl.Menus.Rewards;
using PawBrawl.Services.Packages;
using PawBrawl.Services.Routines;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Buttons;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Films;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Looks;
using PawBrawl.UI.Motion;
using PlayerLevelUpData = Tarvo.Data.PawBrawl.PlayerLevelUpData;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>The game's own controls and effects upon the canvas, each page to be played by mouse, keys or pad.</summary>
public sealed class ToolkitExhibit : Exhibit
{
    const string c_Folder = "UI/Toolkit/";
    const int c_ModelLayer = 14;

    public override IEnumerable<string> Names => ["Buttons", "Numbers", "Notices", "Vignettes", "Portraits", "Tabs", "Film", "Code"];

    public override void Show(string name)
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        Finder.AddRoot(ERoot.Canvas, canvas);
        AssetLoader.LoadAssetPackageAsync(_ => { if (canvas != null) Fill(canvas, name); }, true, EBundle.Static, EBundle.UI, EBundle.Characters, EBundle.AvatarSkinInLobby);
    }

    static void Fill(SceneObject canvas, string name)
    {
        ReadTexts();
        var screen = World.Assets.Load<SceneObject>(c_Folder + name)!.Copy(canvas, keepName: true);
        if (name == "Code")
        {
            screen.Add<CodeView>();
            return;
        }
        var page = screen.Add<ToolkitPage>();
        switch (name)
        {
            case "Buttons": SetUpButtons(page); break;
            case "Numbers": SetUpNumbers(page); break;
            case "Notices": SetUpNotices(page, canvas); break;
            case "Vignettes": SetUpVignettes(page); break;
            case "Tabs": SetUpTabs(page); break;
            case "Film": SetUpFilm(page); break;
        }
    }

    static T Part<T>(ToolkitPage page, string name) where T : class => page.Object.Find(name)!.Get<T>()!;

    static void SetUpButtons(ToolkitPage page)
    {
        Part<HoldButtonText>(page, "HoldButton").OnValidated = () => page.Tell("The hold was long enough", null);
        Part<LongClickThresholdButton>(page, "TapButton").OnDefaultClick = () => page.Tell("TapButton was tapped", null);
        page.Presses["ReadyButton"] = () => Part<TQShinyEffect>(page, "ReadyButton").Play(0.7f);
        page.Presses["PoorButton"] = () => Part<UI_ShakeAnim>(page, "PoorButton").Play();
        CoroutineManager.Delay(0.5f, page.Presses["ReadyButton"], page);
    }

    static void SetUpNumbers(ToolkitPage page)
    {
        var (life, shield) = (Part<GaugeAnimator>(page, "LifeGauge"), Part<GaugeAnimator>(page, "ShieldGauge"));
        float amount = 1;
        page.Presses["HitButton"] = () => Change(-0.3f);
        page.Presses["HealButton"] = () => Change(1);
        page.Presses["CountButton"] = Count;
        page.Presses["CoinButton"] = () => Collect("CoinButton", ECollectableType.Coin, 25);
        page.Presses["GemButton"] = () => Collect("GemButton", ECollectableType.CoinPremium, 1000);
        CoroutineManager.Delay(0.5f, Count, page);

        void Change(float by)
        {
            amount = Math.Clamp(amount + by, 0, 1);
            life.SetFillAmount(amount, false);
            shield.SetFillAmount(amount * amount, false);
        }

        void Count()
        {
            foreach (var star in page.Object.Find("StarRow")!.GetAll<Toggle>()) star.IsOn = false;
            for (int i = 1; i <= 3; i++)
            {
                var star = Part<Toggle>(page, "Star" + i);
                CoroutineManager.Delay(i * 0.3f, () => { star.IsOn = true; UI_BumpAnim.BumpOnceAndDelete(star.Object, animStrength: 2); }, page);
            }
            Part<UI_AnimationText>(page, "GainText").Play("+{0}", 0, 12480);
            SendComet(page.Object, page.Object.Find("GemButton")!.Position, page.Object.Find("GainText")!.Position);
        }

        void Collect(string from, ECollectableType type, int quantity)
        {
            var at = page.Object.Find(from)!.Position;
            CollectableInventoryManager.CollectWithAnim(type, quantity, new(at.X, at.Y), true, Math.Min(40, quantity));
        }
    }

    /// <summary>A star with a trail.</summary>
    static void SendComet(SceneObject screen, Vector3 from, Vector3 to)
    {
        var comet = new SceneObject("Comet", screen);
        comet.Add<Polyline>(l => (l.Thickness, l.Color, l.EndColor) = (12, Color.Parse("FFC933"), Color.Parse("FF5F5700")));
        comet.Position = from;
        comet.Add<CustomTrailRendererUI>();
        new SceneObject("Star", comet).Add<Image>(i => (i.Icon, i.CatchesPointer) = ("star", false)).Area.SetSize(new(60, 60));
        comet.Add<UIMover>().DoMove(to, false, _ => comet.Destroy(0.4f));
    }

    static void SetUpNotices(ToolkitPage page, SceneObject canvas)
    {
        const string c_PopUps = "UI/Common/PopUps/PawBrawl/";
        page.Presses["FriendButton"] = () => MenuNotificationManager.Instance!.ShowNotification("Nalani wants to be your friend", 2, ECanvasSortingLayer.AnnouncementUI);
        page.Presses["CodeButton"] = () => MenuNotificationManager.Instance!.ShowNotification("The room's code was copied", 2, ECanvasSortingLayer.AnnouncementUI);
        page.Presses["AskButton"] = () => Open("Common/YesNoBluePopup", "Leave the party?", "Your friends will go on without you.", EPopUpButton.Cancel, EPopUpButton.Validate);
        PossibleReward[] rewards = [new(new BuddySkinCatalogItemData("GildedRidazov") { Buddy = "Ridazov" }, 1, 1), new(new AvatarSkinCatalogItemData("HatCandy", EAvatarSkinGender.Neutral, EAvatarSkinBodyPart.Hat, EAvatarSkinAnchor.Head, EAvatarSkinOrigin.Pass), 1, 1)];
        var level = new PlayerLevelUpData { Level = 12 };
        string title = Localization.GetLocalizedText("RewardPopupObtained");
        // In the running game they are states of the application, as everywhere else.
        bool isInGame = Main.Fsm != null;
        page.Presses["RewardButton"] = () =>
        {
            if (isInGame)
            {
                PopUpHelper.CreateRewardPopup(rewards, false, false, () => page.Tell("The reward was taken", null));
                return;
            }
            RewardPopupContent<InventoryItemRewardDisplay>.AddNextData(rewards);
            Open("Reward/InventoryItemRewardPopUp", title, "", EPopUpButton.Close);
        };
        page.Presses["LevelButton"] = () =>
        {
            if (isInGame)
            {
                PopUpHelper.DisplayLevelUpPopup(rewards, level, () => page.Tell("The new level was seen", null), "Level up!");
                return;
            }
            RewardPopupContent<InventoryItemRewardDisplay>.AddNextData(new Dictionary<string, object?> { [LevelUpPopUpContent.c_DefaultData] = rewards, ["LevelData"] = level });
            Open("LevelUpPopUp", "Level up!", "", EPopUpButton.Close);
        };

        void Open(string template, string title, string words, params ReadOnlySpan<EPopUpButton> answers)
        {
            var popUp = World.Assets.Load<SceneObject>(c_PopUps + template)!.Copy(canvas);
            CanvasUtility.SetSortingOrder(popUp, ECanvasSortingLayer.Shop, 0);
            var renderer = new PopUpRenderer(popUp);
            renderer.Initialize();
            renderer.SetTitle(title);
            renderer.SetText(words);
            foreach (var answer in answers) renderer.ActivateButton(answer, true);
            var own = popUp.Add<ToolkitPage>();
            foreach (var button in popUp.GetAll<Button>()) own.Presses[button.Name] = () => AnimActivator.PlayAnimations(popUp, "", mirrored: true, popUp.Destroy);
            AnimActivator.PlayAnimations(popUp, "");
        }
    }

    static void SetUpVignettes(ToolkitPage page)
    {
        Stand.Build(new(0, 3, 9), new(0, 0.9f, 0));
        Place("Vuzizo", new(-0.8f, 0, 0), 0);
        Place("Reduruza", new(0.8f, 0, 0), 0);
        var edges = World.Assets.Load<SceneObject>("Common/RendererFeatures")!.Copy(keepName: true).Get<RendererFeaturesManager>()!;
        page.Presses["HitButton"] = () => edges.StartFullScreenPRFAnimOnce(EFullScreenPRF.SideFadeVignette);
        page.Presses["LowButton"] = () => edges.StartFullScreenPRFAnim(EFullScreenPRF.SideFadeVignette, true);
        page.Presses["HealedButton"] = () => edges.StopFullScreenPRFAnim(EFullScreenPRF.SideFadeVignette);
        page.Presses["CrunchButton"] = () => edges.StartFullScreenPRFAnim(EFullScreenPRF.CrunchTimeVignette, true);
        page.Presses["OffButton"] = edges.DeactivateRendererFeatures;
    }

    static void SetUpTabs(ToolkitPage page)
    {
        (string Tab, string Icon, string Words)[] pages = [("ShopTab", "shop", "SHOP"), ("TeamTab", "paw", "TEAM"), ("MailTab", "mail", "MAIL"), ("RankTab", "trophy", "RANKS")];
        foreach (var (tab, icon, words) in pages)
            page.Presses[tab] = () =>
            {
                Part<Image>(page, "PageIcon").Icon = icon;
                Part<Text>(page, "PageText").Value = words;
                AnimActivator.PlayAnimations(page.Object, "Page");
            };
    }

    static void SetUpFilm(ToolkitPage page)
    {
        var film = Part<VideoPlayerSelector>(page, "Picture");
        page.Presses["PlayButton"] = film.ResumeVx;
        page.Presses["PauseButton"] = film.PauseVx;
        var model = Place("Vuzizo", new(0, 300, 0), c_ModelLayer);
        var pedestal = World.Assets.Load<SceneObject>("UI/PawBrawl/Pedestals/Pedestal")!.Copy();
        (pedestal.Position, pedestal.LocalScale) = (model.Position - new Vector3(0, 0.2f, 0), new(0.8f));
        pedestal.SetLayer(c_ModelLayer);
        var eye = new SceneObject("ModelCamera") { Position = model.Position + new Vector3(0, 1.2f, 4.4f) };
        eye.LookAt(model.Position + new Vector3(0, 0.55f, 0));
        Part<ModelView>(page, "Model").Camera = eye.Add<Camera>(c => (c.Clear, c.Background, c.CullingMask) = (EClear.Color, Color.Clear, 1u << c_ModelLayer));
        var dissolve = model.Add<DissolveEffect>(d => d.Height = 1.3f);
        page.Presses["AppearButton"] = () => dissolve.Play(0.9f);
    }

    static SceneObject Place(string name, Vector3 position, int layer)
    {
        var o = World.Assets.Load<SceneObject>($"Characters/{name}/{name}")!.Copy();
        o.Position = position;
        o.SetLayer(layer);
        return o;
    }
}
