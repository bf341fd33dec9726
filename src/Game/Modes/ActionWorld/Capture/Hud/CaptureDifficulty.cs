using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Modes.ActionWorld.Capture.Hud;

/// <summary>How hard the creature is to catch: of its four faces one is shown.</summary>
public sealed class CaptureDifficulty : TQBehaviour
{
    public void SetDifficulty(EDifficultyQTE difficulty)
    {
        for (var face = EDifficultyQTE.Easy; face < EDifficultyQTE.Count; face++)
            if (FindGameObject(out var o, face.ToString())) o.SetActive(face == difficulty);
    }
}
