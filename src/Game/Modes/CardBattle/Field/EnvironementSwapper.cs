using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.CardBattle.Field;

/// <summary>Shows what belongs to the kind of battle, and of that one set by lot.</summary>
public sealed class EnvironementSwapper : TQBehaviour
{
    protected override void OnStart()
    {
        base.OnStart();
        SceneObject? shown = null;
        foreach (var mode in (ReadOnlySpan<EBattleMode>)[EBattleMode.Raid, EBattleMode.PVP])
        {
            if (!FindGameObject(out var group, mode.ToString(), setActive: BattleManager.Instance.Mode == mode)) continue;
            if (group.Active && shown == null) shown = group;
        }
        if (shown == null || shown.Children.Count == 0) return;
        int drawn = Lehmer.Range(0, shown.Children.Count);
        for (int i = 0; i < shown.Children.Count; i++) shown.Children[i].SetActive(i == drawn);
    }
}
