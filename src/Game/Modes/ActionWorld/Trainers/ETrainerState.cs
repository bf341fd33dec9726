namespace PawBrawl.Modes.ActionWorld.Trainers;

public enum ETrainerState { None = -1, Default, Observe, Notice, Approach, ProposalBattle, EngageBattle }
