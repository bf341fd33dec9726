using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Scripting;

/// <summary>Puts the player's avatar into a state that is to be looked at. On the host.</summary>
sealed class AvatarCommand : ScriptCommand
{
    const float c_Seconds = 20;

    public override string Usage => "avatar stunned|unarmed|hidden|charged|hurt|shielded|leading|longnamed";

    public override void Begin(string[] args)
    {
        if (!VoduzNetworker.IsMainPlayerSet) throw new InvalidOperationException("There is no avatar.");
        var avatar = VoduzNetworker.MainPlayer;
        switch (args[0])
        {
            case "stunned": avatar.FighterStateMachine!.ApplyControl(new() { Type = EFighterSpecialState.Stun, Value = c_Seconds }, avatar.Object.Position, null, null); break;
            case "unarmed": avatar.RPC_EnableWeapon(false); break;
            case "hidden": avatar.UnitHider.StartHide(c_Seconds, 0); break;
            case "charged": avatar.FillUtimate(); break;
            case "hurt": avatar.Life = avatar.LifeMax * 0.15f; break;
            case "shielded": avatar.Shield = 0.6f * (avatar.ShieldMax = avatar.LifeMax); break;
            case "leading": avatar.AddCrystal(200, harvested: false, ignoreStats: true); break;
            case "longnamed": foreach (var seat in NetworkPlayerStatus.GetAllNetworkPlayerStatus()) seat.PlayerName = "Wolfgang Wommmmm"; break;
            default: throw new FormatException($"An avatar cannot be '{args[0]}'.");
        }
    }
}
