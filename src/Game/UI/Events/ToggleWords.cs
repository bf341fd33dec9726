using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Events;

/// <summary>On the words beside a box to tick: a press on them counts as one on the box. Links in them open all the same.</summary>
public sealed class ToggleWords : Component, IPointerClick
{
    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (Object.Parent.Live()?.GetBelow<Toggle>() is IPointerClick box) box.OnPointerClick(e);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Get<Text>() is { } words) words.CatchesPointer = true;
    }
}
