namespace PawBrawl;

/// <summary>Codes that are found by themselves.</summary>
interface ICheatCodes
{
    void Add();
}
