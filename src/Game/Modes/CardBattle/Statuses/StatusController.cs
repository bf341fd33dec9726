using PawBrawl.Modes.CardBattle.Skills;

namespace PawBrawl.Modes.CardBattle.Statuses;

/// <summary>Shows a fighter's lasting effects.</summary>
public sealed class StatusController : TQBehaviour
{
    readonly Dictionary<BaseStatusData, SceneObject> m_StatusToFX = [];

    public void LaunchStatusFX(BaseStatusData status)
    {
        if (World.Options.Headless || m_StatusToFX.ContainsKey(status) || AssetLoader.LoadAsset<SceneObject>(EBundle.Status, $"{status.Type}/FX/{status.Type}FX") is not { } template) return;
        var anchor = BattleAnchorHelper.GetAnchorTransform(Object, status.Type.ToString()).Live() ?? Object;
        var effect = template.Copy(anchor.Position, template.Rotation);
        effect.SetParent(anchor, keepWorld: true);
        effect.LocalScale = anchor.LocalScale;
        m_StatusToFX[status] = effect;
    }

    public void StopStatusFX(BaseStatusData status)
    {
        if (m_StatusToFX.Remove(status, out var effect) && effect != null) effect.Destroy();
    }
}
