namespace PawBrawl.Match.Rules;

public sealed class SelectorEFloorCircle : EnumSelector<SelectorEFloorCircle, EFloorCircle>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/Indicators/FloorCircles";
    public static implicit operator SelectorEFloorCircle(EFloorCircle value) => Of(value);
}
