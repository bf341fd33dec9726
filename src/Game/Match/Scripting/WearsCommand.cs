using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Scripting;

/// <summary>Waits until the player's avatar in the match wears, holds or leads what is named: pieces, skins, weapons, or colours such as 1CBFC9.</summary>
sealed class WearsCommand : ScriptCommand
{
    const double c_Patience = 20;

    string[] m_Wanted = [];
    double m_Latest;

    public override string Usage => "wears NAME...";

    public override void Begin(string[] args) => (m_Wanted, m_Latest) = (args, World.Clock.RealTime + c_Patience);

    public override bool IsDone()
    {
        var worn = Worn().ToHashSet();
        if (Array.TrueForAll(m_Wanted, worn.Contains)) return true;
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException($"The avatar wears {string.Join(' ', worn)}.");
        return false;
    }

    /// <summary>Nobody is dressed where nothing is drawn: there it is what everybody hears of him.</summary>
    static IEnumerable<string> Worn()
    {
        if (!VoduzNetworker.IsMainPlayerSet || NetworkPlayerStatus.GetLocalNetworkPlayerStatus() is not { } seat) yield break;
        var look = World.Options.Headless ? seat.SkinConfigData : VoduzNetworker.MainPlayer.Object.GetBelow<AvatarSkin>()?.Skin;
        foreach (var piece in look?.SkinItems.Values ?? [])
        {
            yield return piece.SkinItemID;
            if (piece.Color is { } color) yield return color.ToString()[..^2];
        }
        foreach (string item in (string[])[seat.Weapon, seat.Ultimate, seat.BuddySkin1, seat.BuddySkin2, seat.BuddySkin3]) yield return item;
    }
}
