using PawBrawl.Engine.Content;

namespace PawBrawl.Match.Stage;

/// <summary>What is seen and heard with the movements of one species.</summary>
public sealed class AnimationFXList : DataAsset
{
    public List<BattleAnimationFXData> FXDataTable { get; set; } = [];
}
