using PawBrawl.Engine.Scripting;
using PawBrawl.Modes.ActionWorld.Capture.Practice;

namespace PawBrawl.Modes.ActionWorld.Scripting;

/// <summary>Lets a practised, an average or a clumsy hand play the games of every capture in this scene, or none.</summary>
sealed class HandCommand : ScriptCommand
{
    PracticeHand? m_Hand;

    public override string Usage => "hand sure|average|clumsy|off";

    public override void Begin(string[] args)
    {
        m_Hand.Live()?.Object.Destroy();
        double clumsiness = args[0] switch { "sure" => 0, "average" => 1, "clumsy" => 9, "off" => -1, _ => throw new FormatException($"There is no hand '{args[0]}'.") };
        if (clumsiness >= 0) m_Hand = new SceneObject("Hand").Add<PracticeHand>(hand => hand.Clumsiness = clumsiness);
    }
}
