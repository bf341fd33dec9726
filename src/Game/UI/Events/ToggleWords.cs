using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Events;

/// <summary>On the words beside a box to tick: a press on them counts as one on the box. Links in them open all the same.</summary>
public sealed class ToggleWords : Component, IPointerClick
{
    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (e.Id >= -1 && Object.Parent.Live()?.GetBelow<Toggle>() is { IsInteractable: true } box) box.IsOn = !box.IsOn;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Get<Text>() is { } words) words.CatchesPointer = true;
    }
}
