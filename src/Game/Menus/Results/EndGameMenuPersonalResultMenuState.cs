/*
 * Fills a results screen with fixed missions and rewards and sets up models for the team.
 * OnPrefabLoaded hands the figures to their renderers, finds the places for the buddies and then
 * has AttachModel put a model into each. The buddies come from DefaultBuddyTeam, which must hold
 * at least three. The valid button fades out and leads to the lobby.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Stage;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Loadouts;
using PawBrawl.UI.Effects;

namespace PawBrawl.Menus.Results;

/// <summary>Missions, what a match brought, and the team's progress. Its figures are samples: nothing opens it, and no service knows missions.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class EndGameMenuPersonalResultMenuState() : BaseMainLobbyMenuState(EPBAppState.EndGameMenuPersonalResult)
{
    /// <summary>
    /// The length of m_TeamSummaryAvatars, which is indexed by ETeamSummary: a new member with a
    /// value of 4 or more needs a larger number here.
    /// </summary>
    const int c_BuddiesTeamSize = 4;
    const float c_DissolveTime = 1;

    /// <summary>
    /// A property, so each read builds a new array and looks the buddies up again.
    /// </summary>
    static UIBuddyXpRecap[] m_BuddiesTeamXpRecap =>
    [
        new(Buddy(0), EBuddyRole.Harvest, 2, 80, 100),
        new(Buddy(1), EBuddyRole.Attack, 3, 20, 100),
        new(Buddy(2), EBuddyRole.Defend, 2, 50, 100),
    ];

    readonly UIPanelMission[] m_Missions =
    [
        new("MainMenuLobby_MissionCosmetics", 35, -1, 1, 1),
        new("MainMenuLobby_MissionWinMatches", 35, 5, 3, 5),
        new("MainMenuLobby_MissionPlayMatches", 150, 10, 3, 10),
        new("MainMenuLobby_MissionGameModes", 150, 2, 0, 2),
    ];

    /// <summary>
    /// This reads the property above while the state is being constructed, so the default team must
    /// be available before that, not just when the screen opens.
    /// </summary>
    readonly UIPanelRewards m_Rewards = new(30, 20, 30, m_BuddiesTeamXpRecap);
    readonly ScreenUIToWorld?[] m_TeamSummaryAvatars = new ScreenUIToWorld?[c_BuddiesTeamSize];

    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut();
    }

    public override void Exit()
    {
        RemoveStateRenderers();
        base.Exit();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_GuiPrefab!.Find("MissionsContainer") is { } missions) AddStateRenderer<PBMissionsContentRenderer>(missions).Init(m_Missions);
        if (m_GuiPrefab.Find("RewardsContainer") is { } rewards) AddStateRenderer<PBRewardContentRenderer>(rewards).Init(m_Rewards);
        // The names of the enum members are also the names of the objects in the prefab, so
        // renaming either breaks the lookup. Buddy1 to Buddy3 must follow one another in the enum.
        for (var place = ETeamSummary.Buddy1; place <= ETeamSummary.Buddy3; place++)
        {
            m_TeamSummaryAvatars[(int)place] = m_GuiPrefab.Find(place.ToString())?.Get<ScreenUIToWorld>();
            // A missing place is only logged; AttachModel later finds nothing there and leaves it
            // out.
            if (m_TeamSummaryAvatars[(int)place] == null) TQLog.Error("OnPrefabLoaded() A component in m_TeamAvatars was not found");
        }
        var team = BuddiesGameTeamDataManager.DefaultBuddyTeam;
        AttachModel(ETeamSummary.WorldAvatar, null);
        AttachModel(ETeamSummary.Buddy1, team[0]);
        AttachModel(ETeamSummary.Buddy2, team[1]);
        AttachModel(ETeamSummary.Buddy3, team[2]);
        // Played after the models are attached, so that those just made are there when it starts.
        DissolveEffect.PlayAll(c_DissolveTime);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("ValidButton")) return false;
        GoToNextState(EPBAppState.MainMenuLobby);
        return true;
    }

    /// <summary>
    /// Places count from 0, so Buddy(0) is the one shown at ETeamSummary.Buddy1.
    /// </summary>
    static FriendlyID Buddy(int place) => FriendlyID.Get(BuddiesGameTeamDataManager.DefaultBuddyTeam[place].IDBuddy)!;

    /// <summary>
    /// A null slot stands for the player's avatar, which is why it is accepted for WorldAvatar
    /// alone. For a buddy it is logged and the place stays empty.
    /// </summary>
    void AttachModel(ETeamSummary target, BuddySlot? slot)
    {
        if (target != ETeamSummary.WorldAvatar && slot == null)
        {
            TQLog.Warning($"AttachModel() Warning - no Buddy given for wanted target {target}");
            return;
        }
        var model = slot?.IDBuddy is { } buddy ? PawBrawlRessourcesHelper.GetBuddyPrefab(buddy) : PawBrawlRessourcesHelper.LoadVoduzAvatarUI().Live()?.Object;
        if (model == null) TQLog.Error($"AttachModel() Error - Ressource not found for {target}");
        if (m_TeamSummaryAvatars[(int)target].Live() is not { } place || place.CreateGameObject(model, addDissolveEffect: true) is not { } made) return;
        // A buddy without a chosen skin is given his own id as the skin's id.
        if (slot != null) place.SetBuddy(slot.IDBuddy, slot.IDSkin is { Length: > 0 } chosen ? chosen : slot.IDBuddy!);
        else if (made.GetBelow<AvatarSkin>() is { } look && FashionGameDataManager.Instance.GetAvatarSkin() is { } skin) look.SetSkinAndLoadAssets(skin);
    }

    /// <summary>
    /// The state changes only in the callback of the fade, and not at all if Fsm is null by then.
    /// </summary>
    void GoToNextState(EPBAppState next) => CloseWithFade(() => Fsm?.SetState(next, FSM.EStack.Clear));
}
