using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Wild;

namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>Looks into the face of somebody whom the player talks to, as if with his eyes.</summary>
public static class CloseUp
{
    const float c_Down = 12, c_Room = 4;

    /// <param name="somebody">Looked at from the front, at its part "CameraTarget".</param>
    /// <param name="screenX">Where he stands in the picture, from 0 at the left to 1.</param>
    public static void On(SceneObject somebody, float distance, float screenX = 0.5f, float screenY = 0.5f)
    {
        End();
        CameraManager.SwapCamera(ECameraType.PNJFocus, null, somebody.Find("CameraTarget").Live() ?? somebody, cut: false);
        if (CameraManager.CurrentVirtualCam.Live()?.Get<CameraFraming>() is not { } framing) return;
        var way = somebody.Forward.NoY();
        framing.Object.Rotation = Angles.Facing(-way) * Angles.ToRotation(new(c_Down, 0, 0));
        (framing.CameraDistance, framing.ScreenX, framing.ScreenY) = (distance, screenX, screenY);
        framing.Snap();
        ShowPlayer(false);
        // Bystanders make room, so that nobody hides him.
        Bystanders.Clear(somebody.Position + way * distance / 2, distance / 2 + c_Room);
    }

    /// <summary>The player can be seen again; whoever has ended the talk says what the camera does next.</summary>
    public static void End()
    {
        ShowPlayer(true);
        Bystanders.Return();
    }

    static void ShowPlayer(bool shown) => VoduzManager.Player.Live()?.Object.Find("Body")?.SetActive(shown);
}
