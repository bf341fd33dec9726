/*
 * Ties one filter kind to its text, compared by value.
 */
namespace PawBrawl.Services.Auditing;

public readonly record struct FilterRule(EAssetProcessingFilter Key, string Value)
{
    public override string ToString() => $"{Key} : {Value}";
}
