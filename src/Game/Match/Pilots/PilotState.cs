using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Pilots;

/// <summary>A way in which an avatar is steered.</summary>
public class PilotState(EPBControllerPilot reference, VoduzNetworker voduzControlled, PBVoduzController? voduzController) : FSMState(reference)
{
    protected VoduzNetworker VoduzControlled => voduzControlled;

    /// <summary>Only on the host.</summary>
    protected PBVoduzController? VoduzController => voduzController;
}
