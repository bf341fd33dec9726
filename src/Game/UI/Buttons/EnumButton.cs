using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Buttons;

/// <summary>Each press goes on to the next value of an enum, which counts from 0 and ends with a count, and shows its name.</summary>
public abstract class EnumButton<T> : TQBehaviour where T : struct, Enum
{
    static readonly int s_Size = Enum.GetValues<T>().Length - 1;

    Text m_Label = null!;
    int m_CurrentEnum;

    public event Action<T>? OnEnumChanged;

    public void OnClick()
    {
        m_CurrentEnum = (m_CurrentEnum + 1) % s_Size;
        var value = (T)Enum.ToObject(typeof(T), m_CurrentEnum);
        OnEnumChanged?.Invoke(value);
        if (m_Label != null) m_Label.Value = Localization.GetLocalizedText(value.ToString());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_Label, "LabelButton");
        if (Get<Button>() is var button && button.IsValid("EnumButton.Button")) button!.Clicked += OnClick;
    }
}
