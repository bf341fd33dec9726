using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>On the player's own program: marks whom his next blow will go to.</summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.PlayerScreen)]
sealed class TargetPointer(VoduzNetworker avatar) : TQObject
{
    readonly TargetIndicator? m_Indicator = PawBrawlRessourcesHelper.LoadIndicator("TargetIndicator").Live()?.Copy().Get<TargetIndicator>();

    public override void Initialize()
    {
        base.Initialize();
        avatar.Object.Add<AimMarker>();
    }

    public override void Update()
    {
        base.Update();
        var target = avatar.AutoAttackTarget;
        m_Indicator.Live()?.SetTarget(target is { InNetworkPipeline: true } && !avatar.Killed ? target : null);
    }

    public override void Shutdown()
    {
        base.Shutdown();
        m_Indicator.Live()?.Object.Destroy();
    }
}
