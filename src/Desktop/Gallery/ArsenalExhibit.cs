using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Desktop.Gallery.Places;
using PawBrawl.Engine;
using PawBrawl.Framework.Objects;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Desktop.Gallery;

/// <summary>
/// Each weapon, ultimate and buddy, to be played in an arena: against a dummy, against a rival who strikes back, and in a crowd
/// ("Dummy-Boomrang", "Rival-Aegis", "Crowd-Vuzizo"). E strikes, Q lets the ultimate go, which is always charged, and 1 calls the buddy.
/// </summary>
public sealed class ArsenalExhibit : Exhibit
{
    const string c_Dummy = "Dummy", c_Rival = "Rival", c_Crowd = "Crowd", c_WeaponAttacks = "VoduzWeapons__";

    /// <summary>Whatever an avatar can strike with.</summary>
    internal static readonly string[] s_Weapons = [.. Enum.GetNames<ESSAttack>().Where(static a => a.StartsWith(c_WeaponAttacks)).Select(static a => a[c_WeaponAttacks.Length..^"Attack".Length])];

    static readonly string[] s_Ultimates = ["Aegis", "TotemOfBlessing", "MeateorCreator", "CounterStrike", "SecondWind"];
    static readonly string[] s_Buddies = [.. Enum.GetValues<EBuddy>().Where(static b => b is not (EBuddy.None or EBuddy.Count)).Select(static b => b.ToString())];
    static readonly Vector3 s_Home = new(-4, 0, 8);

    public override IEnumerable<string> Names =>
        from other in new[] { c_Dummy, c_Rival, c_Crowd }
        from item in s_Weapons.Concat(s_Ultimates).Concat(s_Buddies)
        select $"{other}-{item}";

    public override void Show(string name)
    {
        PlayedStage.Open("LD02");
        _ = Fight(name.Split('-')[0], name.Split('-')[1]);
    }

    static async Task Fight(string others, string item)
    {
        if (await SparringMatch.Start(new StartArguments(EGameMode.Single, "gallery")) is not { } match) return;
        bool isWeapon = s_Weapons.Contains(item);
        var avatar = match.AddPlayer(match.Runner.LocalPlayer, EPawBrawlTeam.Blue, s_Home, isWeapon ? item : SparringMatch.c_Hammer);
        avatar.Ultimate = s_Ultimates.Contains(item) ? item : s_Ultimates[0];
        avatar.Object.Add<AlwaysCharged>();
        avatar.SetBuddyTeams(new() { [EUnitType.Buddy1] = new BuddySlot(s_Buddies.Contains(item) ? item : s_Buddies[0]) });
        avatar.OnKilled += () => Services.Routines.CoroutineManager.Delay(3, () => avatar.Respawn(s_Home), avatar.VoduzManager);
        PlayedStage.Follow(avatar);
        float distance = (avatar.GetSSAttack()?.Range ?? 3) * 0.75f;
        match.AddPartner(EPawBrawlTeam.Red, s_Home + new Vector3(distance, 0, 0.5f)).Get<SparringPartner>()!.IsPeaceful = others == c_Dummy;
        if (others == c_Crowd) AddCrowd(match);
        Log.Info("Gallery: the fight is on");
    }

    /// <summary>Every weapon at once, and creatures between them.</summary>
    static void AddCrowd(SparringMatch match)
    {
        for (int i = 0; i < s_Weapons.Length; i++)
        {
            var place = s_Home + new Vector3(2 + 2 * i % 5, 0, i - 3);
            var other = match.AddPartner(i % 2 == 0 ? EPawBrawlTeam.Red : EPawBrawlTeam.Blue, place, s_Weapons[i]);
            match.AddBuddy((EBuddy)(i + 1), other, place + new Vector3(1, 0, 1));
        }
    }

    sealed class AlwaysCharged : TQBehaviour
    {
        protected override void OnUpdate()
        {
            base.OnUpdate();
            var avatar = Get<VoduzNetworker>()!;
            if (!avatar.InNetworkPipeline) return;
            if (avatar.UltimateCharge < avatar.UltimateChargeCost && !avatar.IsImmobile) avatar.FillUtimate();
        }
    }
}
