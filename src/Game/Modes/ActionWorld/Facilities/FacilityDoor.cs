using PawBrawl.App.Boot;
using PawBrawl.App.Interactions;
using PawBrawl.Engine.Input;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>Where a building is entered.</summary>
public sealed class FacilityDoor : ActionWorldObject
{
    const float c_PopupHeight = 2.5f;

    [Setting] EFacility m_Facility = EFacility.RestStop;
    [Setting] string m_FacilityID = "test";
    InteractablePopup m_InteractablePopup = null!;

    public void FireEnter() => VoduzManager.FireFacility(m_Facility, m_FacilityID);

    protected override void OnCreate()
    {
        m_Type = EObjectType.Facility;
        base.OnCreate();
        if (!FindComponent(out m_InteractablePopup, "InteractablePopup")) return;
        m_InteractablePopup.SetPopupParameters(EWorldToScreenType.OutDoorFacility, c_PopupHeight);
        m_InteractablePopup.OnPopupSpawned += OnPopupSpawned;
    }

    /// <summary>Developers enter with L, wherever they are.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Main.CanCheatGame() && World.Get<InputDevices>().WentDown(EKey.L)) FireEnter();
    }

    void OnPopupSpawned(WorldToScreenUI popup)
    {
        if (popup.Get<PopupUI>() is { } offer) offer.OnClick = FireEnter;
    }
}
