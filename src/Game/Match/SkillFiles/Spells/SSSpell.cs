using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.SkillFiles;

/// <summary>
/// What happens at a point of the arena, once or for a while, to whoever stands around it: entry skills, ultimates, splashes,
/// auras. Times are seconds.
/// </summary>
public sealed class SSSpell : TQBehaviour
{
    public event Action? OnFireAction, OnSpellEnd;

    public SSZone AOE { get; set; } = new();

    /// <summary>No further action is looked at once so many were reached; 0 sets no limit.</summary>
    public int TotalMaxTargets { get; set; }

    /// <summary>Also reaches units that the caster cannot see.</summary>
    public bool TargetInvisible { get; set; }

    /// <summary>When the caster turns to those it will reach.</summary>
    public bool ForwardTargetAtStart { get; set; } = true;
    public bool ForwardTargetAtCast { get; set; } = true;
    public bool ForwardTargetContinuously { get; set; }

    /// <summary>What it puts into the arena, does to those it reaches, and does to players wherever they are.</summary>
    public List<SSSpellAction> Actions { get; set; } = [];
    public List<SSSpellOnTargetsAction> OnTargetsActions { get; set; } = [];
    public List<SSOnPlayerSpellAction> OnPlayerActions { get; set; } = [];
    public SSSuperChargeInitiator SuperChargeInitiator { get; set; } = new();

    /// <summary>Seen and heard at each action, or at each so many.</summary>
    public SSFX FX { get; set; } = new();
    public SoundEvent[] SFX { get; set; } = [];

    /// <summary>Heard instead when it reaches nobody.</summary>
    public SoundEvent[] MissSFX { get; set; } = [];
    public bool NoFXWhenNoTarget { get; set; }
    public int ActionPerFX { get; set; } = 1;
    public SSFX AtEndFX { get; set; } = new();
    public SoundEvent[] AtEndSFX { get; set; } = [];
    public SSCameraShake CameraShake { get; set; } = new();

    /// <summary>Acts again and again until its duration is over.</summary>
    public bool Persistent { get; set; }
    public float DelayBeforeStart { get; set; }
    public float Duration { get; set; } = 1;
    public bool CastActionOnlyAtStart { get; set; }
    public float ActionInterval { get; set; } = 0.1f;

    /// <summary>Properties of the caster that move while it lasts.</summary>
    public List<TweenPropertyModifierStruct> TweenModifications { get; set; } = [];

    /// <summary>Only for the ultimates of avatars: what it costs, and what comes before it.</summary>
    public int UltimateChargeCost => (int)(UltimatesInfosRSD.GetConf(Object.Name)?.ChargeCost ?? 0);
    public List<SSFX> UltimateChargeFX { get; set; } = [];
    public float UltimateCastTime { get; set; } = 1;
    public SSUltimateUI UltimateUI { get; set; } = new();

    /// <summary>Ends the caster's entry skill with the spell, or at once when nobody was reached, after a delay.</summary>
    public bool StopEntrySkillAtEnd { get; set; }
    public bool StopEntrySkillIfNotTarget { get; set; }
    public float StopEntrySkillDelay { get; set; }

    /// <summary>What the caster goes on doing.</summary>
    public EFighterSkillState SkillState { get; set; } = EFighterSkillState.None;

    /// <summary>None for one that belongs to a unit, and goes with it.</summary>
    internal SSSpell? Template { get; set; }
    internal ESpell Kind { get; set; } = ESpell.None;

    /// <summary>What it does, once it has an owner.</summary>
    internal IRunningSkill? Running { get; set; }

    internal void FireAction() => OnFireAction?.Invoke();
    internal void Act() => Running?.Update();

    /// <summary>It is over.</summary>
    internal void Clear()
    {
        if (Running is not { } running) return;
        Running = null;
        running.Clear();
        OnSpellEnd?.Invoke();
        (OnFireAction, OnSpellEnd) = (null, null);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Act();
    }

    /// <summary>Also when its unit or its scene goes.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }
}

[Settings]
public sealed class SSCameraShake
{
    public float Intensity { get; set; }

    /// <summary>Seconds.</summary>
    public float Duration { get; set; }
}

/// <summary>How the player aims an ultimate.</summary>
[Settings]
public sealed class SSUltimateUI
{
    public EUltimateUI Mode { get; set; }
    public float DragAndDropRange { get; set; }
    public SceneObject? AngleDecalPrefab { get; set; }
}

public enum EUltimateUI { Click, Angle, DragAndDrop }
