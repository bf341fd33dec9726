namespace PawBrawl.Match.Stage;

/// <summary>Shows where something will come that its player is just placing: one part where it may, the other where it may not.</summary>
public sealed class InvocationGhost : TQBehaviour
{
    const string c_Right = "DecalProjector", c_Wrong = "DecalProjectorWrong", c_Dash = "Dash";

    SceneObject? m_Decal, m_DecalWrong;
    bool m_IsHidden;

    public bool InvalidPlace { get; private set; }

    public void SetInvalidPlace(bool invalid)
    {
        if (invalid == InvalidPlace) return;
        InvalidPlace = invalid;
        Show();
    }

    public void ShowDecalProjector()
    {
        m_IsHidden = false;
        Show();
    }

    /// <summary>What comes runs on from there, the way the ghost looks.</summary>
    public void ShowDash() => Object.Find(c_Dash)?.SetActive(true);

    public void HideDecalProjector()
    {
        m_IsHidden = true;
        Show();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (m_Decal, m_DecalWrong) = (Object.Find(c_Right), Object.Find(c_Wrong));
        m_Decal.IsValid("InvocationGhost.DecalProjector");
        m_DecalWrong.IsValid("InvocationGhost.DecalProjectorWrong");
        Show();
    }

    void Show()
    {
        m_Decal.Live()?.SetActive(!m_IsHidden && !InvalidPlace);
        m_DecalWrong.Live()?.SetActive(!m_IsHidden && InvalidPlace);
    }
}
