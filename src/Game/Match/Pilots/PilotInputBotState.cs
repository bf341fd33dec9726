using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Pilots;

/// <summary>A bot uses the controller by itself.</summary>
public sealed class PilotInputBotState(VoduzNetworker voduzControlled, PBVoduzController? voduzController) : PilotState(EPBControllerPilot.InputBot, voduzControlled, voduzController);
