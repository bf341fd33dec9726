using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills.Charges;

/// <summary>
/// How long everybody has saved up for his skills. Every peer keeps its own books; they agree since the same calls come
/// to all.
/// </summary>
public static class SuperCharge
{
    static readonly Dictionary<UnitNetworker, Dictionary<string, SSuperChargeCache>> s_SuperChargeCache = [];

    sealed class SSuperChargeCache
    {
        /// <summary>None for one that was spent before anybody defined it.</summary>
        public SSSuperChargeInitiator? Data;
        public double LastTime;

        /// <summary>Counts spends; what an earlier one still had to show is dropped.</summary>
        public int ProcessID;

        /// <summary>What is seen of it on its owner until it is spent.</summary>
        public readonly List<SceneObject> Shown = [];
    }

    /// <summary>To be called by each skill that has one; the first definition of a name holds.</summary>
    public static void InitSuperCharge(UnitNetworker? owner, SSSuperChargeInitiator initiator)
    {
        if (owner == null) return;
        if (initiator.SuperChargeID.Length == 0)
        {
            TQLog.Error("You must set an ID to identify your SuperChargeInitiator");
            return;
        }
        foreach (var sound in initiator.SFX)
            SFXManager.CreateSFX(sound.SFX, owner.Object.Position, sound.ParameterName, GetSuperChargeFactor(owner, initiator.SuperChargeID), hero: owner.Hero);
        Of(owner, initiator.SuperChargeID).Data ??= initiator;
    }

    /// <summary>1 for a name that nobody defined. One never spent has charged since the level was loaded.</summary>
    public static float GetSuperChargeFactor(UnitNetworker owner, string superChargeID)
    {
        if (Find(owner, superChargeID) is not { Data: { } data } charge) return 1;
        float filled = (float)Math.Min(1, (World.Clock.SinceSceneLoad - charge.LastTime) / data.Duration);
        return data.Curve?.At(filled) ?? filled;
    }

    public static double GetSuperChargeLastTime(UnitNetworker owner, string superChargeID) => Find(owner, superChargeID)?.LastTime ?? 0;

    /// <summary>What it adds to an effect's value now.</summary>
    public static int GetSuperCharge(SSSuperChargeEffect bonus, UnitNetworker owner) =>
        (int)MathF.Floor(GetSuperChargeFactor(owner, bonus.SuperChargeID) * bonus.AddValue);

    /// <param name="self">The skill itself spends it, if it may.</param>
    public static void ResetSuperCharge(UnitNetworker owner, string superChargeID, bool self)
    {
        if (Find(owner, superChargeID) is { Data: { } data } && (!self || data.ResetSources.Self)) ResetTime(owner, superChargeID);
    }

    /// <summary>Spends all that this source spends.</summary>
    public static void ResetSuperCharge(UnitNetworker owner, EDamageSource source)
    {
        if (!s_SuperChargeCache.TryGetValue(owner, out var charges)) return;
        foreach (var (id, charge) in charges)
            if (charge.Data?.HasResetSource(source) == true) ResetTime(owner, id);
    }

    /// <summary>The same on every peer. For the host.</summary>
    public static void RPC_ResetSuperCharge(UnitNetworker owner, EDamageSource source) =>
        SSSkillNetworkManager.Instance.Live()?.RPC_ResetSuperCharge(owner.UID, source);

    public static void ResetTime(UnitNetworker owner, string superChargeID)
    {
        var charge = Of(owner, superChargeID);
        charge.LastTime = World.Clock.SinceSceneLoad;
        foreach (var shown in charge.Shown) shown.Live()?.Destroy();
        charge.Shown.Clear();
        if (charge.Data is not { Events.Count: > 0 } data) return;
        int process = ++charge.ProcessID;
        foreach (var what in data.Events)
            CoroutineManager.Delay((float)(what.TimeFactor * data.Duration), () =>
            {
                if (Find(owner, superChargeID) == charge && charge.ProcessID == process) Show(what, owner, charge);
            });
    }

    /// <summary>What belongs to its owner sits where he holds his weapon.</summary>
    static void Show(SSuperChargeEvent what, UnitNetworker owner, SSuperChargeCache charge)
    {
        var hand = owner.Anchors.Live()?.GetAnchor(ECharacterAnchor.RightHand).Live() ?? owner.Geometrie;
        foreach (var fx in what.FX)
        {
            if (!fx.Parented) VFXManager.CreateVFX(owner.Object.Position, fx, owner);
            else if (VFXManager.CreateFX(fx.FX, hand.Position + fx.Offset, hand, fx.Scale) is { } shown) charge.Shown.Add(shown);
        }
        if (!owner.UnitHider.IsFullyHidden) SFXManager.CreateSFX(owner.Object.Position, what.SFX, owner.Hero);
    }

    static SSuperChargeCache? Find(UnitNetworker owner, string id) => s_SuperChargeCache.GetValueOrDefault(owner)?.GetValueOrDefault(id);

    static SSuperChargeCache Of(UnitNetworker owner, string id)
    {
        if (!s_SuperChargeCache.TryGetValue(owner, out var charges))
        {
            s_SuperChargeCache[owner] = charges = [];
            owner.OnDespawn += () => s_SuperChargeCache.Remove(owner);
        }
        if (!charges.TryGetValue(id, out var charge)) charges[id] = charge = new SSuperChargeCache();
        return charge;
    }
}
