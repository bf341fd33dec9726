using System.Globalization;
using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Interactions;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Lets numbers jump out of units, on this screen or by the host's word on all.</summary>
public sealed partial class PopupTextManager : TQNetworker
{
    public static PopupTextManager? Instance { get; private set; }

    /// <summary>Healing still shows.</summary>
    [NotSetting] public bool DisableDamagePopup { get; set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_CreatePopupText(EWorldToScreenType type, int value, string targetUID, ECharacterAnchor characterAnchor);

    public static bool IsDamagePopupText(EWorldToScreenType type) => type is >= EWorldToScreenType.SmallDamagePopupText and <= EWorldToScreenType.BigDamagePopupText;

    public static bool IsInsideTheViewport(Vector3 position) =>
        CameraManager.Camera is { } camera && camera.WorldToViewport(position) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 };

    /// <summary>Follows the object.</summary>
    public void CreatePopupText(EWorldToScreenType type, int value, SceneObject targetToFollow) => Take(type, value, targetToFollow.Position).Live()?.Show(targetToFollow, Vector3.Zero);

    /// <summary>Stays there.</summary>
    public void CreatePopupText(EWorldToScreenType type, int value, Vector3 targetPosition) => Take(type, value, targetPosition).Live()?.Show(targetPosition, Vector3.Zero);

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    PopupText? Take(EWorldToScreenType type, int value, Vector3 position)
    {
        if (!IsInsideTheViewport(position) || DisableDamagePopup && IsDamagePopupText(type) || WorldToScreenUIManager.Take(type) is not { } element) return null;
        if (element.Get<PopupText>() is not { } text)
        {
            element.Hide(hideWithAnimation: false);
            return null;
        }
        text.SetText(value.ToString(CultureInfo.InvariantCulture));
        return text;
    }

    void ReceiveCreatePopupText(EWorldToScreenType type, int value, string targetUID, ECharacterAnchor characterAnchor)
    {
        if (UnitNetworker.GetCharacterAnchor(targetUID, characterAnchor) is { } anchor) CreatePopupText(type, value, anchor);
    }
}
