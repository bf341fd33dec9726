using PawBrawl.Match.Hud.Devices;

namespace PawBrawl.Tutorials.Hand;

/// <summary>The keys that move the avatar, or the stick of the pad.</summary>
public sealed class TutorialMoveKeys : BaseTutorial
{
    SceneObject? m_Keys, m_Pad;

    /// <summary>Until it is stopped.</summary>
    public static TutorialMoveKeys? Show()
    {
        var hint = InstantiateTutorial<TutorialMoveKeys>("MoveKeys");
        if (hint != null) hint.PopIn();
        return hint;
    }

    public void Use(EControlDevice device)
    {
        m_Keys.Live()?.SetActive(device == EControlDevice.Keys);
        m_Pad.Live()?.SetActive(device == EControlDevice.Pad);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (m_Keys, m_Pad) = (Object.Find("Keys"), Object.Find("Pad"));
    }
}
