using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Collectables;

/// <summary>An icon on its way to a counter.</summary>
public sealed class UICollectableMover : UIMover
{
    Image m_Icon = null!;

    [NotSetting]
    public ECollectableType Type
    {
        get;
        set
        {
            field = value;
            if (m_Icon != null) m_Icon.Sprite = CollectableUI.LoadIcon(value);
        }
    } = ECollectableType.None;

    protected override void FindCanvas() => m_Canvas = CollectAnims.Instance.Canvas;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Icon = Get<Image>()!;
        m_Icon.IsValid("Icon");
    }

    /// <summary>Hidden on its way, it counts as arrived: whoever waits for it keeps the screen locked.</summary>
    protected override void OnDisabled()
    {
        if (!Object.IsDying) TellEnd(isDestroyed: false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TellEnd(isDestroyed: true);
    }
}
