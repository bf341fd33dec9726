using PawBrawl.Engine.Animation;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Bodies;

/// <summary>Tells what a fighter's clips come to: the moment a blow lands, on the server as everywhere.</summary>
public sealed class BattleAnimationEventListener : TQBehaviour, IAnimatorListener
{
    /// <summary>Seconds. A player's own blow may land before the host's word for it comes.</summary>
    const double c_AheadOfHost = 0.6;

    double m_UnheardHit = double.NegativeInfinity;

    public event Action? OnHit, OnEndUltimate, OnPlaySFX;
    public event Action<BattleAnimationFXData>? OnFX;

    /// <summary>A blow is on its way that lands with the clip.</summary>
    public bool IsStriking => OnHit != null;

    /// <summary>The clip has come to its blow already, and nobody was there to hear it. True once.</summary>
    public bool TakeUnheardHit()
    {
        bool isNew = World.Clock.Time - m_UnheardHit < c_AheadOfHost;
        m_UnheardHit = double.NegativeInfinity;
        return isNew;
    }

    void IAnimatorListener.OnClipEvent(string name, object? argument)
    {
        switch (name)
        {
            case "Hit" when OnHit == null: m_UnheardHit = World.Clock.Time; break;
            case "Hit": OnHit.Invoke(); break;
            case "EndUltimate": OnEndUltimate?.Invoke(); break;
            case "PlaySFX": OnPlaySFX?.Invoke(); break;
            case "FX" when argument is BattleAnimationFXData data: OnFX?.Invoke(data); break;
            case "FX": TQLog.Error("Fx data is null or not of type BattleAnimationFXData"); break;
        }
    }
}
