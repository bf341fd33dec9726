using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Scripting;

/// <summary>Knocks the player's avatar out. On the host.</summary>
sealed class KnockOutCommand : ScriptCommand
{
    public override string Usage => "knockout";

    public override void Begin(string[] args)
    {
        if (!VoduzNetworker.IsMainPlayerSet) throw new InvalidOperationException("There is no avatar.");
        VoduzNetworker.MainPlayer.ForceKill();
    }
}
