namespace PawBrawl.Tutorials.Level.Steps.Actions;

/// <summary>The first fight, against two who only want to dig. After the first of them there is a word of praise.</summary>
public sealed class PlayerKnockoutBotState(PBLevelFTUEManager manager)
    : KnockoutBotState(manager, EPBLevelFTUESubState.PlayerKnockoutBot, "PlayerKnockoutBot", c_Bots, EPBLevelFTUESubState.InstructionEndFirstPart, EPBLevelFTUESubState.InstructionPlayerKnockoutBot,
        EPBRestrictionType.Movement, EPBRestrictionType.VoduzMainAttackAction)
{
    const int c_Bots = 2;

    protected override void StartStep()
    {
        base.StartStep();
        if (Manager.GetCrystal() == null) return;
        SpawnCrystalMine();
        foreach (var bot in BotToKill)
            if (bot != null) bot.OnKO += GoToInstruction;
    }

    protected override void ExitStep()
    {
        base.ExitStep();
        DropPraise();
    }

    protected override void ResetStepOnKO()
    {
        DropPraise();
        base.ResetStepOnKO();
    }

    protected override void ObjectiveReach()
    {
        if (IsCleared) return;
        DropPraise();
        EmptyCluster();
        base.ObjectiveReach();
    }

    void GoToInstruction()
    {
        DropPraise();
        Fsm!.SetState(EPBLevelFTUESubState.InstrcuctionPlayerHasKnockoutABot, FSM.EStack.Push);
    }

    void DropPraise()
    {
        foreach (var bot in BotToKill)
            if (!ReferenceEquals(bot, null)) bot.OnKO -= GoToInstruction;
    }
}
