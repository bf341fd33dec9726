namespace PawBrawl.Match.Bots.States;

/// <summary>A bot chooses, does what it has chosen, or stands by while it is knocked out or the match stands still.</summary>
public enum EVoduzBotState { None = -1, PrepareMission, Mission, StandBy, Count }
