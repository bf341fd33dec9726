namespace PawBrawl.Data.Loadouts;

/// <summary>An estimate of how well somebody plays, and how sure it is.</summary>
public sealed class PlayerSkill : PlayFabData
{
    public float Mu { get; set; } = 25;
    public float Sigma { get; set; } = 8.33f;

    public override int CurrentDataVersion => 0;

    public override string ToString() => $"mu: {Mu} sigma: {Sigma}";

    protected override void OnVersionChanged() { }
}
