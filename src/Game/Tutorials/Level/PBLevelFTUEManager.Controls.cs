using PawBrawl.Match.Control;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Hud.Buddies;
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level;

/// <summary>The controls come when they are taught. What is not on the screen does nothing by key or pad either.</summary>
public sealed partial class PBLevelFTUEManager
{
    readonly Dictionary<EPBRestrictionType, Restriction> m_Restrictions = [];

    /// <summary>In their order.</summary>
    public void SetRestriction(IReadOnlyDictionary<EPBRestrictionType, bool> restrictions)
    {
        foreach (var (type, isRestricted) in restrictions) SetRestriction(type, isRestricted);
    }

    /// <summary>Does nothing for a control that is as it should be.</summary>
    public void SetRestriction(EPBRestrictionType type, bool isRestricted)
    {
        if (m_Restrictions.TryGetValue(type, out var known) && known.IsRestricted != isRestricted) Restrict(type, isRestricted, known.Target);
    }

    /// <summary>While somebody speaks, the stick lies still.</summary>
    public static void Listen(bool listens)
    {
        if (listens && PawBrawlUI.Instance.Live()?.Joystick is { Object.ActiveInHierarchy: true } stick) stick.Release();
        PlayerControls.IsSpokenTo = listens;
    }

    /// <summary>Only now all buttons of the player's buddies are there.</summary>
    void WithholdAll()
    {
        if (!PawBrawlUI.Instance.Live().IsValid($"{nameof(PBLevelFTUEManager)}.{nameof(PawBrawlUI)}")) return;
        var controls = PawBrawlUI.Instance!;
        Withhold(EPBRestrictionType.Movement, controls.Joystick.Live()?.Object);
        Withhold(EPBRestrictionType.VoduzMainAttackAction, controls.VoduzMainAttackAction.Live()?.Object);
        Withhold(EPBRestrictionType.VoduzUltimateAction, controls.VoduzUltimateAction.Live()?.Object);
        for (int i = 0; i < 3; i++) Withhold(EPBRestrictionType.InvokeBuddy1 + i, BuddyInvokerManager.Instance.Live()?.Object.Find($"Button{i + 1}"));
        Withhold(EPBRestrictionType.CommsWheel, PawBrawlGameUI.Instance.Live()?.CommsWheel);
    }

    void Withhold(EPBRestrictionType type, SceneObject? control)
    {
        if (control != null) Restrict(type, isRestricted: true, control);
    }

    void Restrict(EPBRestrictionType type, bool isRestricted, SceneObject? control)
    {
        m_Restrictions[type] = new(isRestricted, control);
        if (type == EPBRestrictionType.VoduzMainAttackAction) PlayerControls.MayAttack = !isRestricted;
        if (type == EPBRestrictionType.Movement)
        {
            // Only touch screens show a stick, so the layout decides whether it is seen.
            PlayerControls.MayMove = !isRestricted;
            PawBrawlUI.Instance.Live()?.RefreshLayout();
        }
        else if (control != null) control.SetActive(!isRestricted);
    }
}
