using PawBrawl.Engine.Scripting;
using PawBrawl.Online.Parties;

namespace PawBrawl.Menus.Party;

/// <summary>Begins a party for three, joins one by its code, or leaves it, and waits until that is done; or until so many are in it.</summary>
sealed class PartyCommand : ScriptCommand
{
    const double c_Patience = 60;

    double m_Latest;
    int m_Members;

    public override string Usage => "party new|CODE|leave|2";

    public override void Begin(string[] args)
    {
        m_Members = args[0].Length == 1 ? Number(args[0]) : 0;
        m_Latest = World.Clock.RealTime + c_Patience;
        FusionPartyInitializer.Init();
        var manager = FusionPartyManager.Instance.Live() ?? throw new InvalidOperationException("This scene has no parties.");
        if (m_Members > 0) return;
        if (args[0] == "new") manager.CreateParty(EPartyType.Squad);
        else if (args[0] == "leave") manager.LeaveParty();
        else manager.JoinByCode(args[0], EPartyType.Squad);
    }

    public override bool IsDone()
    {
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException($"Nothing came of it within {c_Patience} s.");
        if (FusionPartyManager.Instance.Live() is not { IsLoading: false } || FusionPartyManager.CurrentMembers.Count < m_Members) return false;
        TQLog.Info($"Party: {FusionPartyManager.CurrentSessionName ?? "none"}");
        return true;
    }
}
