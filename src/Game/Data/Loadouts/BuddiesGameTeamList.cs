using Newtonsoft.Json;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Skins;

namespace PawBrawl.Data.Loadouts;

/// <summary>How teams were kept in the past: several, of which one was played. Only read, to take over what it holds.</summary>
public sealed class BuddiesGameTeamList : PlayFabData
{
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public BuddiesGameTeam?[]? BuddiesGameTeams { get; set; } = [.. Enumerable.Range(1, 4).Select(static number => new BuddiesGameTeam($"Team {number}"))];
    public int CurrentBuddiesGameTeam { get; set; }

    public override int CurrentDataVersion => 1;

    /// <summary>The one that was played; none when there is no such team.</summary>
    public BuddiesGameTeam? ExtractUniqueGameTeam() => BuddiesGameTeams?.ElementAtOrDefault(CurrentBuddiesGameTeam);

    protected override void OnVersionChanged() { }
}

[JsonConverter(typeof(ReadAnew))]
public sealed class BuddiesGameTeam : Entity
{
    const string c_Weapon = "TennisBall", c_Ultimate = "Aegis";

    public BuddiesGameTeam() { }

    public BuddiesGameTeam(string teamName) : this(teamName, DefaultTeam, c_Weapon, c_Ultimate) { }

    /// <param name="BuddiesInTeam">Three at least.</param>
    public BuddiesGameTeam(string teamName, List<BuddySlot> BuddiesInTeam, FriendlyID? voduzWeapon, FriendlyID? ultimate) : base(new ID(Guid.NewGuid().ToString()))
    {
        Name = teamName;
        BuddiesSlot = [new(BuddiesInTeam[0]), new(BuddiesInTeam[1]), new(BuddiesInTeam[2])];
        VoduzSlot = new(voduzWeapon, ultimate);
    }

    /// <summary>Three that everybody has; new ones each time.</summary>
    public static List<BuddySlot> DefaultTeam => [new("Ridev"), new("Vuzizo"), new("Reduruza")];

    public string? Name { get; set; }
    public VoduzSlot? VoduzSlot { get; set; }
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)] public BuddySlot?[]? BuddiesSlot { get; set; }
}

/// <summary>The avatar in such a team.</summary>
[JsonConverter(typeof(ReadAnew))]
public sealed class VoduzSlot : Entity
{
    public VoduzSlot() { }

    public VoduzSlot(FriendlyID? weapon, FriendlyID? ultimate) : base(new ID(Guid.NewGuid().ToString())) => (IDWeapon, IDUltimate) = (weapon, ultimate);

    public string? IDWeapon { get; set; }
    public string? IDUltimate { get; set; }
    public AvatarSkinConfigData? SkinData { get; set; }
}
