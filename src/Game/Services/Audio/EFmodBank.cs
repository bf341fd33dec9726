/*
 * Gives each sound bank a fixed Guid, parsed from text once when the class is initialised. A
 * malformed string would therefore fail at the first use of the class, not at compile time.
 * FmodAudioBankManager works with bank names and does not read these.
 */
namespace PawBrawl.Services.Audio;

/// <summary>Identifiers of the sound banks. The game loads banks by the name of their package.</summary>
public static class EFmodBank
{
    public static readonly Guid ActionWorld = new("1871f0e5-a868-42a9-88f1-435d3822221e");
    public static readonly Guid PB_MetaGames = new("8c31e0b1-4394-4ecf-a435-b255e759ec1d");
    public static readonly Guid Battle = new("69c25e14-5a08-4a4e-9754-73b1533f101d");
    public static readonly Guid Bosses = new("5c9eb2f1-d724-452f-a8a4-4c9cb7667d25");
    public static readonly Guid PawBrawl = new("e297da22-862d-4dca-a94a-5cf8444b4ac3");
    public static readonly Guid Characters = new("327f54ea-5995-431b-8278-5b61fba70725");
    public static readonly Guid Common = new("bff3a60e-1ca7-4a28-8464-36f783aeef05");
    public static readonly Guid MainMenu = new("d5bce6e8-b40e-4775-aee1-de0924da762f");
    public static readonly Guid Master = new("8d79ab93-7600-43e7-98a4-3572f8d5f5ce");
    /// <summary>
    /// The bank manager's default name for this bank has a dot, which a C# identifier cannot
    /// contain.
    /// </summary>
    public static readonly Guid Master_strings = new("15648b47-077b-0fa5-1eed-bf8c0926f356");
    public static readonly Guid Overworld = new("300a7a74-409b-4035-9e11-34cc49d92f35");
    public static readonly Guid UI = new("f92e066a-e8bd-4912-8cea-8949bc0dc35f");
}
