using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Framework.Objects;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Abilities;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Services.Packages;

namespace PawBrawl.Desktop.Gallery.Places;

/// <summary>
/// To be played: "Duel" in an arena against an avatar that strikes back, "Sparring" against one that stands still and a
/// punching ball. Keys 1 to 3 call buddies, Tab takes the next three. F1 to F6 stun the other, root it, push it away, charm,
/// frighten it and make it taunt, F8 hides the other, F9 the player, F10 lets the other spill crystals. "Ramble" over slopes, steps,
/// water and a gap, with creatures that follow and patrol.
/// </summary>
public sealed class SparringExhibit : Exhibit
{
    public override IEnumerable<string> Names => ["Duel", "Sparring", "Ramble"];

    public override void Show(string name)
    {
        PlayedStage.Open(name == "Ramble" ? "Course" : "LD02");
        if (name == "Ramble") _ = Ramble();
        else _ = Fight(name == "Duel");
    }

    static async Task Fight(bool strikesBack)
    {
        if (await SparringMatch.Start(new StartArguments(EGameMode.Single, "gallery")) is not { } match) return;
        var avatar = match.AddPlayer(match.Runner.LocalPlayer, EPawBrawlTeam.Blue, new(-4, 0, 8));
        avatar.HealWhenNotHit(noHitDuration: 4, healPerSecond: 10);
        PlayedStage.Follow(avatar);
        avatar.OnKilled += () => Services.Routines.CoroutineManager.Delay(3, () => avatar.Respawn(new(-4, 0, 8)), avatar.VoduzManager);
        avatar.Object.Add<TeamKeys>();
        var partner = match.AddPartner(EPawBrawlTeam.Red, new(2, 0, 9));
        partner.Get<SparringPartner>()!.IsPeaceful = !strikesBack;
        partner.Object.Add<ControlKeys>();
        if (!strikesBack) UnitSpecialManager.SpawnUnit(null, ESpecialUnit.PunchingBall, new(-4, 0, 11.5f), null);
        Log.Info("Gallery: the fight is on");
    }

    /// <summary>Who can be called.</summary>
    sealed class TeamKeys : TQBehaviour
    {
        int m_First;

        protected override void OnStart()
        {
            base.OnStart();
            Take();
        }

        protected override void OnUpdate()
        {
            base.OnUpdate();
            if (World.Loop.TryGet<InputDevices>()?.WentDown(EKey.Tab) != true) return;
            m_First = (m_First + 3) % (int)EBuddy.Count;
            Take();
        }

        void Take()
        {
            var team = Enumerable.Range(0, 3).ToDictionary(static i => EUnitType.Buddy1 + i, i => new BuddySlot(((EBuddy)(m_First + i)).ToString()));
            Get<VoduzNetworker>()!.SetBuddyTeams(team);
            Log.Info($"Gallery: {string.Join(", ", team.Values.Select(static b => b.IDBuddy))}");
        }
    }

    /// <summary>Crowd control at a key, as skills bring it.</summary>
    sealed class ControlKeys : TQBehaviour
    {
        const int c_Spills = 75;
        const float c_Hides = 4;

        static readonly (EFighterSpecialState Type, float Value)[] s_Controls =
        [
            (EFighterSpecialState.Stun, 2), (EFighterSpecialState.Root, 3), (EFighterSpecialState.KnockBack, 5),
            (EFighterSpecialState.Charm, 3), (EFighterSpecialState.Fear, 3), (EFighterSpecialState.Taunt, 3),
        ];

        protected override void OnUpdate()
        {
            base.OnUpdate();
            if (World.Loop.TryGet<InputDevices>() is not { } devices) return;
            if (devices.WentDown(EKey.F8)) Get<VoduzNetworker>()!.UnitHider.StartHide(c_Hides, 1);
            if (devices.WentDown(EKey.F9)) VoduzNetworker.MainPlayer.UnitHider.StartHide(c_Hides, 1);
            if (devices.WentDown(EKey.F10)) PickupManager.CreateCrystalDrop(Object.Position, c_Spills);
            for (int i = 0; i < s_Controls.Length; i++)
                if (devices.WentDown(EKey.F1 + i))
                    Get<VoduzNetworker>()!.FighterStateMachine!.ApplyControl(new SSControl { Type = s_Controls[i].Type, Value = s_Controls[i].Value },
                        VoduzNetworker.MainPlayer.Object.Position, VoduzNetworker.MainPlayer, null);
        }
    }

    static async Task Ramble()
    {
        if (!await SparringMatch.LoadPackages(EBundle.ActionWorld)) return;
        Build();
        var avatar = World.Get<Assets>().Load<SceneObject>("ActionWorld/Voduz/Voduz")!.Copy(new Vector3(5, 0, -3), Quaternion.Identity).Get<VoduzManager>()!;
        UseShots("ActionWorld/WorldShots");
        avatar.SetCameraFocus();
        var companion = Creature(EBuddy.Vuzizo, new(3.5f, 0, -4));
        companion.FollowSomething(avatar.AWPosition!);
        Creature(EBuddy.Reduruza, new(-7, 0, 5)).Wild = true;
        Log.Info("Gallery: the walk begins");
    }

    /// <summary>The game's own cameras.</summary>
    static void UseShots(string shots)
    {
        if (!CameraManager.IsInstanciated) World.Assets.Load<SceneObject>("Resources/CameraManager")!.Copy(keepName: true);
        CameraManager.Camera!.Enabled = true;
        var world = new SceneObject("World");
        world.SetActive(false);
        World.Assets.Load<SceneObject>(shots)!.Copy(world, keepName: true);
        world.Add<BaseSceneManager>();
        world.SetActive(true);
    }

    static BuddyManager Creature(EBuddy species, Vector3 position)
    {
        var creature = World.Get<Assets>().Load<SceneObject>($"Buddies/{species}/{species}")!.Copy(position, Quaternion.Identity);
        return creature.Get<BuddyManager>()!;
    }

    /// <summary>Two stages with a gap, and a ledge that is too high for a step.</summary>
    static void Build()
    {
        new SceneObject("Playground").Add<MeshRenderer>(r => r.Model = "Prototype/Playground");
        Box(new(10, 0.6f, -3), new(5, 1.2f, 4));
        Box(new(10, 0.6f, 3.2f), new(5, 1.2f, 4));
        Box(new(7.1f, 0.45f, -3), new(0.8f, 0.9f, 4));
        Box(new(6.3f, 0.15f, -3), new(0.8f, 0.3f, 4));
        Box(new(3.5f, 0.35f, -10.5f), new(3, 0.7f, 2));
    }

    static void Box(Vector3 position, Vector3 size) =>
        new SceneObject("Box") { Position = position }.Add<Engine.Physics.BoxCollider>(b => b.Size = size);
}
