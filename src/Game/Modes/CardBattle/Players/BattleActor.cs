using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Field;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>Plays the cards of one player, from the start of a battle to its end.</summary>
public abstract class BattleActor : TQObject
{
    protected FSM m_FSM = null!;
    BattlePlayerData m_PlayerData = null!;
    bool m_IsLocalPlayer;

    public BattlePlayerData PlayerData
    {
        get => m_PlayerData;
        set
        {
            m_PlayerData = value;
            OnPlayerDataChanged();
        }
    }

    public bool IsLocalPlayer
    {
        get => m_IsLocalPlayer;
        set
        {
            m_IsLocalPlayer = value;
            OnIsLocalPlayerChanged();
        }
    }

    /// <summary>Where his buddies appear.</summary>
    public DeployableArea? DeployableArea { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        BattleData.OnBattleEnd += OnBattleEnd;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        BattleData.OnBattleEnd -= OnBattleEnd;
    }

    public void SetupPlayerData(BattlePlayerData playerData, bool isLocalPlayer)
    {
        (m_PlayerData, m_IsLocalPlayer) = (playerData, isLocalPlayer);
        DeployableArea = DeployableAreaManager.Instance.GetMatchingDeployableArea(playerData.Team.TeamIndex);
        CreateFSM();
    }

    public virtual void StartBattle()
    {
        InitActor();
        m_FSM.SetState(EPlayerBattleState.Init);
    }

    protected virtual void OnPlayerDataChanged() { }
    protected virtual void OnIsLocalPlayerChanged() { }
    protected virtual void InitActor() { }
    protected abstract void CreateFSM();

    protected void CreateFSM(string reference, params ReadOnlySpan<FSMState> states)
    {
        m_FSM = new FSM(reference);
        m_FSM.SetDefaultOption(FSM.EQueue.Push);
        m_FSM.SetDefaultOption(FSM.EStack.Replace);
        m_FSM.SetDefaultOption(FSM.EExit.DoNothing);
        m_FSM.Initialize();
        foreach (var state in states) m_FSM.RegisterState(state);
        AddExistingTQComponent(m_FSM);
    }

    void OnBattleEnd(BattleData battle, TeamBattleData teamWinner) => Shutdown();
}
