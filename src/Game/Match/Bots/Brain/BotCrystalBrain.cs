using System.Numerics;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Brain;

/// <summary>Chooses the deposit that pays best: what is in it, by the time it takes to go there and to empty it. Each bot has its own favourites.</summary>
public sealed class BotCrystalBrain : TQObject
{
    const float c_TooHigh = 50, c_UsualCapacity = 60, c_Favour = 0.3f, c_Sticks = 1.25f;

    readonly VoduzNetworker m_Avatar;
    readonly Dictionary<CrystalBaseNetworker, float> m_CrystalToCoefficient = [];
    CrystalBaseNetworker? m_CrystalFinded, m_Last;

    public BotCrystalBrain(VoduzNetworker avatar)
    {
        m_Avatar = avatar;
        foreach (var crystal in CrystalBaseNetworker.Instances)
        {
            if (crystal.IsLateSpawned) MaxCrystalCapacity = Math.Max(MaxCrystalCapacity, crystal.Capacity);
            m_CrystalToCoefficient[crystal] = Lehmer.Range(-c_Favour, c_Favour);
        }
        if (MaxCrystalCapacity == 0) MaxCrystalCapacity = c_UsualCapacity;
    }

    /// <summary>Of the fullest deposit at the start.</summary>
    public float MaxCrystalCapacity { get; }

    public static bool IsThereAvailableCrystal()
    {
        foreach (var crystal in CrystalBaseNetworker.Instances)
            if (crystal is { Capacity: > 0, IsCrystalDespawned: false }) return true;
        return false;
    }

    /// <summary>The same all through a frame.</summary>
    public CrystalBaseNetworker? FindCrystalToMine()
    {
        if (m_CrystalFinded != null) return m_CrystalFinded;
        float best = 0;
        foreach (var crystal in CrystalBaseNetworker.Instances)
        {
            if (crystal == null || crystal.IsCrystalDespawned || crystal.Object.Position.Y >= c_TooHigh) continue;
            // The deposit that it has chosen before counts for more, or the bot would turn round half-way.
            float score = Score(crystal) * (crystal == m_Last ? c_Sticks : 1);
            if (score > best) (best, m_CrystalFinded) = (score, crystal);
        }
        return m_Last = m_CrystalFinded;
    }

    public override void Update()
    {
        base.Update();
        m_CrystalFinded = null;
    }

    float Score(CrystalBaseNetworker crystal)
    {
        float way = Vector3.Distance(crystal.Object.Position, m_Avatar.Object.Position) / m_Avatar.Navigator!.MaxSpeed;
        float mining = crystal.Capacity / m_Avatar.AttackRate;
        return crystal.Capacity / Math.Max(way + mining, float.Epsilon) + m_CrystalToCoefficient.GetValueOrDefault(crystal);
    }
}
