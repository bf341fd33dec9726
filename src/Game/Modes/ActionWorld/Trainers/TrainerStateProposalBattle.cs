using PawBrawl.App.Boot;
using PawBrawl.Modes.ActionWorld.Exploration;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>Stands before the player and wants a duel. He takes a no.</summary>
public sealed class TrainerStateProposalBattle(Trainer trainer) : TrainerState(trainer, ETrainerState.ProposalBattle)
{
    const string c_Proposal = "Let's duel under this tree", c_Dialogue = "DialoguePopUp";
    const float c_GivesUp = 3;

    bool m_IsAccepted;

    public override void Enter()
    {
        base.Enter();
        m_IsAccepted = false;
        Voduz.Live()?.GoIntoVariusMenu();
        Voduz.Live()?.VoduzBuddies.Live()?.Desactivate();
        if (Voduz is { } voduz) m_Trainer.Object.LookAt(voduz.Object.Position with { Y = m_Trainer.Object.Position.Y });
        m_Trainer.ShowBuddies(true);
        CloseUp.On(m_Trainer.Object, distance: 6, screenY: 0.38f);
        Main.YesNoPopUp(Localization.GetLocalizedText(c_Proposal), title: Localization.NameOf(m_Trainer.TrainerData.DisplayName), onValidate: Accept, onCancel: Decline, popupVariant: c_Dialogue);
    }

    /// <summary>Whatever ends the talk, the player can walk again, unless he fights.</summary>
    public override void Exit()
    {
        base.Exit();
        if (!m_IsAccepted) LetGo();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (!IsTargetInRadius(c_GivesUp)) ChangeState(ETrainerState.Observe);
    }

    void Accept()
    {
        if (!Active) return;
        m_IsAccepted = true;
        ChangeState(ETrainerState.EngageBattle);
    }

    /// <summary>He asks again when the player comes back.</summary>
    void Decline()
    {
        if (Active) ChangeState(ETrainerState.Default);
    }
}
