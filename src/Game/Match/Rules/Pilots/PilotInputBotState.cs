using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Rules.Pilots;

/// <summary>A bot uses the controller by itself.</summary>
public sealed class PilotInputBotState(VoduzNetworker voduzControlled, PBVoduzController? voduzController) : PilotState(EPBControllerPilot.InputBot, voduzControlled, voduzController);
