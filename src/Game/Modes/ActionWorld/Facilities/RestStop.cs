using PawBrawl.App.Flow;
using PawBrawl.App.Interactions;
using PawBrawl.Data.Collection;
using PawBrawl.Engine.Animation;
using PawBrawl.Match.Bodies.Panels;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Exploration;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>A house where tired buddies sleep. Its keeper offers the beds.</summary>
public sealed class RestStop : Facility
{
    const string c_Keeper = "Luna", c_Offer = "Would you want to rest your buddies ?";
    const string c_Basket = "Basket";
    const float c_PopupHeight = 3.5f, c_Cushion = 0.12f;

    readonly List<SceneObject> m_Sleepers = [];

    RestStopData m_RestStopData;
    RestStopTypeData m_RestStopTypeData;
    SceneObject m_Dealer = null!;

    public override void LoadData(string id)
    {
        m_RestStopData = DataManager.GetData<RestStopData>(id);
        m_RestStopTypeData = DataManager.GetData<RestStopTypeData>(m_RestStopData.TypeID);
        ShowSleepers();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        DataManager.OnRested += ShowSleepers;
        if (!FindGameObject(out m_Dealer, "Dealer") || m_Dealer.Find("InteractablePopup")?.Get<InteractablePopup>() is not { } popup) return;
        popup.SetPopupParameters(EWorldToScreenType.CharacterDialogue, c_PopupHeight);
        popup.OnPopupSpawned += OnPopupSpawned;
    }

    protected override void OnDestroyed()
    {
        DataManager.OnRested -= ShowSleepers;
        base.OnDestroyed();
    }

    void OnPopupSpawned(WorldToScreenUI popup)
    {
        popup.Get<DialogueUI>()?.SetDialogueTexts(Localization.NameOf(c_Keeper), Localization.GetLocalizedText(c_Offer));
        if (popup.Get<PopupUI>() is { } offer) offer.OnClick = OpenUI;
    }

    void OpenUI()
    {
        VoduzManager.Player.Live()?.GoIntoVariusMenu();
        StopFocusCamera();
        CloseUp.On(m_Dealer, distance: 5, screenX: 0.2f, screenY: 0.5f);
        RestStopMenuState.Show(GameAppState.ActiveSubFsm!, m_RestStopData, m_RestStopTypeData, OnExitUI);
    }

    void OnExitUI()
    {
        // The land may have been left meanwhile.
        if (this == null) return;
        CloseUp.End();
        VoduzManager.Player.Live()?.StartPlayerControl();
        FocusCamera();
        ShowSleepers();
    }

    /// <summary>Those who rest here lie in the baskets.</summary>
    void ShowSleepers()
    {
        foreach (var sleeper in m_Sleepers) sleeper.Destroy();
        m_Sleepers.Clear();
        foreach (var (i, buddy) in DataManager.GetRestBuddyData(m_RestStopData).Index())
        {
            if (Object.Find(c_Basket + (i + 1)) is not { } basket || AssetLoader.LoadAsset<SceneObject>(EBundle.Characters, $"{buddy.Species}/{buddy.Species}") is not { } body) continue;
            var sleeper = body.Copy(basket);
            sleeper.LocalPosition = new(0, c_Cushion, 0);
            sleeper.GetBelow<Animator>(includeInactive: true)?.SetBool("Sleep", true);
            m_Sleepers.Add(sleeper);
        }
    }
}
