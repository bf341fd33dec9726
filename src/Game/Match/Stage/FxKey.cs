using System.Globalization;

namespace PawBrawl.FX.Manager;

/// <summary>Names a lasting effect.</summary>
/// <param name="FamilyID">The networked object that it belongs to and ends with.</param>
public readonly record struct FxKey(string FamilyID, string FXId)
{
    static int s_Last;

    /// <summary>One that was never used. For the host.</summary>
    public static FxKey New(string familyID) => new(familyID, (++s_Last).ToString(CultureInfo.InvariantCulture));
}
