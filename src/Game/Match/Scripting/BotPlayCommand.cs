using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Scripting;

/// <summary>Lets a bot play for the player. On the host.</summary>
sealed class BotPlayCommand : ScriptCommand
{
    public override string Usage => "botplay";

    public override void Begin(string[] args)
    {
        if (!VoduzNetworker.IsMainPlayerSet) throw new InvalidOperationException("There is no avatar.");
        // Elsewhere it has no stick that a bot could push.
        if (!VoduzNetworker.MainPlayer.HasStateAuthority) throw new InvalidOperationException("Only the match's host can let a bot play.");
        VoduzNetworker.MainPlayer.ReplaceAsBot();
    }
}
