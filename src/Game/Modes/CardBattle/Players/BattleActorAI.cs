using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Field;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>The computer plays: it answers each buddy of the other side with one of its own.</summary>
public sealed class BattleActorAI : BattleActor
{
    const string c_FSMReference = "BattleAI";

    DeployableArea? m_OpposingDeployableArea;

    /// <summary>Its own on the field, and those of the others that it has not answered yet, in the order in which they came.</summary>
    public List<BuddyBattleController> BuddyBattleCtrls { get; set; } = [];
    public List<BuddyBattleController> EnemyBuddyBattleCtrls { get; set; } = [];

    /// <summary>Seconds between two cards when there is nobody to answer.</summary>
    public (float Min, float Max) DecisionningTime => IsLocalPlayer && BattleManager.Instance.Pace is { } pace ? pace : (3, 8);

    public void SetOpposingDeployableArea(DeployableArea? area) => m_OpposingDeployableArea = area;

    public List<BuddyData> GetAutoAttackingBuddies() =>
        [.. BuddyBattleCtrls.Where(static buddy => buddy.GetCurrentState() == ECharacterBattleState.AutoAttack).Select(static buddy => ((BattleBuddyData)buddy.BattleCharacterData!).Buddy)];

    public override void Shutdown()
    {
        base.Shutdown();
        if (DeployableArea != null) DeployableArea.OnBuddyDeployed -= BuddyBattleCtrls.Add;
        if (m_OpposingDeployableArea != null) m_OpposingDeployableArea.OnBuddyDeployed -= EnemyBuddyBattleCtrls.Add;
        TeamBattleData.OnBuddyDie -= Forget;
    }

    protected override void InitActor()
    {
        base.InitActor();
        if (DeployableArea != null) DeployableArea.OnBuddyDeployed += BuddyBattleCtrls.Add;
        if (m_OpposingDeployableArea != null) m_OpposingDeployableArea.OnBuddyDeployed += EnemyBuddyBattleCtrls.Add;
        TeamBattleData.OnBuddyDie += Forget;
    }

    protected override void CreateFSM() =>
        CreateFSM(c_FSMReference, new InitAIBattleState(this), new PlayCardsAIBattleState(this), new DrawCardsAIBattleState(this));

    void Forget(TeamBattleData team, BuddyBattleController? buddy)
    {
        if (buddy != null) (team == PlayerData.Team ? BuddyBattleCtrls : EnemyBuddyBattleCtrls).Remove(buddy);
    }
}
