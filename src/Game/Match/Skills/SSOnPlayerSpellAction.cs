using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Skills;

/// <summary>What a spell does to players of some side, wherever they are.</summary>
[Settings]
public sealed class SSOnPlayerSpellAction
{
    public string Name { get; set; } = "";
    public bool OnAllies { get; set; }
    public bool OnEnnemies { get; set; }
    public bool OnSelf { get; set; }
    public List<SSApplyPlayerEffect> Effects { get; set; } = [];

    public bool IsAvailableTarget(VoduzNetworker ownerPlayer, VoduzNetworker targetPlayer) =>
        ownerPlayer == targetPlayer ? OnSelf : ownerPlayer.Team == targetPlayer.Team ? OnAllies : OnEnnemies;

    public void Apply(VoduzNetworker ownerPlayer, SceneObject source)
    {
        foreach (var player in VoduzNetworker.Players)
        {
            if (!IsAvailableTarget(ownerPlayer, player)) continue;
            foreach (var effect in Effects) SSPlayerEffect.ApplyProperty(effect, ownerPlayer, player, source);
        }
    }
}
