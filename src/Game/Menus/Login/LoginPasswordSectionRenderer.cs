/*
 * Extends the text field with marks that fade between a lit and an unlit colour as the password
 * changes. UpdateLevel works out how many to light and starts the timer, which paints through
 * Show. The parameterless Initialize has to run before the one with two arguments, which already
 * needs the timer.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Login;

/// <summary>A password, and five marks that show how good it is.</summary>
public sealed class LoginPasswordSectionRenderer : LoginInputSectionRenderer
{
    const float c_LevelFadeDuration = 0.2f;
    const int c_Levels = 5;

    static readonly Color m_DisabledLevelColor = Color.Parse("0647ADCC"), m_EnabledLevelColor = Color.Parse("69D857");

    Func<string, int>? m_Level;
    Image?[]? m_LevelImages;
    Color[] m_From = [];
    int m_Lit;
    TQTimer m_Fade = null!;

    public override void Initialize()
    {
        base.Initialize();
        m_Fade = AddTQComponent<TQTimer>();
        m_Fade.SetValue = Show;
    }

    /// <param name="level">How many marks a password deserves.</param>
    public void Initialize(Func<string, bool> validation, Func<string, int> level)
    {
        Initialize(validation);
        m_Level = level;
        UpdateLevel(Value, instant: true);
    }

    public void UpdateLevel(string password, bool instant)
    {
        // Text may change before the level rule is set, and a template may have no marks; both
        // cases end here.
        if (m_Level == null || m_LevelImages == null) return;
        m_Lit = m_Level(password);
        // Starting from the present colours lets fast typing interrupt a fade without a jump. A
        // missing image still takes a slot, so indexes match m_LevelImages.
        m_From = [.. m_LevelImages.Select(static image => image.Live()?.Color ?? m_DisabledLevelColor)];
        if (m_Fade.TQActive) m_Fade.StopTimer(false);
        m_Fade.StartTimer(instant ? 0 : c_LevelFadeDuration);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (!FindGameObject(out var levels, "PasswordLevels")) return;
        m_LevelImages = new Image?[c_Levels];
        // With a wrong count all five entries stay null and Show skips them, so the field works on
        // without marks.
        if (levels.Children.Count != c_Levels)
        {
            TQLog.Error($"Password input field has {levels.Children.Count} password level items and must have {c_Levels}.");
            return;
        }
        for (int i = 0; i < c_Levels; i++)
        {
            m_LevelImages[i] = levels.Children[i].Get<Image>();
            if (m_LevelImages[i] == null) TQLog.Error("There is no image component on this password level item : " + levels.Children[i].Name);
        }
    }

    protected override void OnValueChanged(string value)
    {
        base.OnValueChanged(value);
        UpdateLevel(value, instant: false);
    }

    /// <summary>
    /// With m_Lit at 3, marks 0 to 2 turn to the enabled colour and 3 and 4 to the disabled one.
    /// </summary>
    void Show(float progress)
    {
        for (int i = 0; i < c_Levels; i++)
            if (m_LevelImages![i].Live() is { } image) image.Color = Color.Lerp(m_From[i], i < m_Lit ? m_EnabledLevelColor : m_DisabledLevelColor, progress);
    }
}
