using PawBrawl.App.Screens;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Engine.Animation;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>What a fighter does at present. In whatever state it is, it can fall, and be stunned while it fights.</summary>
public abstract class CharacterBattleState : ProjectAppState
{
    protected readonly BattleController m_Controller;
    protected readonly SceneObject m_Transform;
    protected readonly Animator? m_CharacAnimator;
    BattleCharacterData? m_Character;

    protected CharacterBattleState(ECharacterBattleState state, BattleController controller) : base(state)
    {
        if (controller == null) TQLog.Error("CharacterBattleState.CharacterBattleState BattleController parameter is null");
        else if (controller.Animator == null) TQLog.Error("CharacterBattleState.CharacterBattleState BattleController.Animator is null");
        (m_Controller, m_Transform, m_CharacAnimator) = (controller!, controller!.Object, controller.Animator);
        m_BackgroundBehaviour = EBackBehaviour.Hidden;
    }

    protected BattleCharacterData Character => m_Character!;

    /// <summary>The fighter, as its team's events name it; none for the boss.</summary>
    protected BuddyBattleController? Buddy => m_Controller as BuddyBattleController;

    public override void Enter()
    {
        base.Enter();
        m_Character = m_Controller.BattleCharacterData!;
    }

    /// <summary>No state of a fighter waits below another.</summary>
    public override void AskForExit(FSMState nextState)
    {
        base.AskForExit(nextState);
        EndState();
    }

    /// <summary>By its own will: does nothing once the state is left.</summary>
    protected virtual void SetState(ECharacterBattleState battleState)
    {
        if (!IsOver()) m_Controller.SetState(battleState);
    }

    protected virtual void GoToDefaultState() =>
        SetState(m_Controller.DefaultState == ECharacterBattleState.Default ? ECharacterBattleState.Default : ECharacterBattleState.Move);

    protected virtual void PlayAnim(string triggerAnim)
    {
        m_CharacAnimator.Live()?.ResetTrigger(triggerAnim);
        m_CharacAnimator.Live()?.SetTrigger(triggerAnim);
    }

    /// <summary>Goes on once the present frame, and then so many seconds, have passed.</summary>
    protected Routine? After(float seconds, Action done) => CoroutineManager.StartCoroutine(CoroutineManager.WaitCoroutine(seconds), done, m_Controller);
}
