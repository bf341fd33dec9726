using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Screens;

/// <summary>Shows one of several pictures in the own image. Waits for its first user.</summary>
public sealed class SpriteSelector : TQBehaviour
{
    [Setting] Sprite[] m_Sprites = [];

    /// <summary>May be shorter than the pictures; the rest keeps the image's colour.</summary>
    [Setting] Color[] m_SpritesColors = [];

    Image m_Image = null!;
    bool m_Initialized;

    /// <summary>-1 for none.</summary>
    [NotSetting] public int SelectedImage { get; set; }

    public void Initialize()
    {
        if (m_Initialized) return;
        m_Initialized = true;
        SelectedImage = -1;
        m_Image = Get<Image>()!;
        m_Image.IsValid("ImageSelector.Image", debugBreak: false, context: this);
    }

    public void SetSprite(int spriteIdx, Color? borderColor = null)
    {
        Initialize();
        if (m_Image == null || spriteIdx < 0 || spriteIdx >= m_Sprites.Length) return;
        SelectedImage = spriteIdx;
        if (m_Image.Sprite == m_Sprites[spriteIdx]) return;
        m_Image.Sprite = m_Sprites[spriteIdx];
        if (spriteIdx < m_SpritesColors.Length) m_Image.Color = m_SpritesColors[spriteIdx];
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!m_Initialized) SelectedImage = -1;
    }
}
