using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.States;

/// <summary>What an avatar does with its hands while it fights.</summary>
public abstract class VoduzPawBrawlSubState(EVoduzPawBrawlSubState reference, VoduzFightingState fightingState) : FSMState(reference)
{
    protected readonly VoduzFightingState m_VoduzFighterState = fightingState;

    protected VoduzNetworker Voduz => m_VoduzFighterState.Voduz;
    protected EntityNetworker? Target => m_VoduzFighterState.Target;
}
