using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Fighters.Abilities;

/// <summary>On the host: an avatar's ultimate charges by itself while he is on his feet.</summary>
sealed class UltimateCharger(VoduzNetworker avatar) : TQObject
{
    public override void Update()
    {
        base.Update();
        if (!avatar.Killed && !avatar.IsStoped) avatar.UltimateChargeDuration += PBGameplayRSD.Instance.Ultimate_ChargePerSecond * World.Clock.Delta;
    }
}
