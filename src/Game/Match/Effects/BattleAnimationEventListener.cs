using PawBrawl.Engine.Animation;

namespace PawBrawl.Match.Effects;

/// <summary>Tells what a fighter's clips come to: the moment a blow lands, on the server as everywhere.</summary>
public sealed class BattleAnimationEventListener : TQBehaviour, IAnimatorListener
{
    public event Action? OnHit, OnEndUltimate, OnPlaySFX;
    public event Action<BattleAnimationFXData>? OnFX;

    /// <summary>A blow is on its way that lands with the clip.</summary>
    public bool IsStriking => OnHit != null;

    void IAnimatorListener.OnClipEvent(string name, object? argument)
    {
        switch (name)
        {
            case "Hit": OnHit?.Invoke(); break;
            case "EndUltimate": OnEndUltimate?.Invoke(); break;
            case "PlaySFX": OnPlaySFX?.Invoke(); break;
            case "FX" when argument is BattleAnimationFXData data: OnFX?.Invoke(data); break;
            case "FX": TQLog.Error("Fx data is null or not of type BattleAnimationFXData"); break;
        }
    }
}
