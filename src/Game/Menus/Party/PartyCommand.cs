using PawBrawl.Engine.Scripting;
using PawBrawl.Online.Parties;

namespace PawBrawl.Menus.Party;

/// <summary>Begins a party for three, joins one by its code, or leaves it, and waits until that is done.</summary>
sealed class PartyCommand : ScriptCommand
{
    const double c_Patience = 30;

    double m_Latest;

    public override string Usage => "party new|CODE|leave";

    public override void Begin(string[] args)
    {
        m_Latest = World.Clock.RealTime + c_Patience;
        FusionPartyInitializer.Init();
        var manager = FusionPartyManager.Instance.Live() ?? throw new InvalidOperationException("This scene has no parties.");
        if (args[0] == "new") manager.CreateParty(EPartyType.Squad);
        else if (args[0] == "leave") manager.LeaveParty();
        else manager.JoinParty(args[0], EPartyType.Squad);
    }

    public override bool IsDone()
    {
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException($"Nothing came of it within {c_Patience} s.");
        return FusionPartyManager.Instance.Live() is { IsLoading: false };
    }
}
