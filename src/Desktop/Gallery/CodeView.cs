using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Desktop.Gallery;

/// <summary>A view that is written anew with every press.</summary>
sealed class CodeView : ProceduralViewUI
{
    static readonly string[] s_Cast = ["Vuzizo", "Reduruza", "Duzod"];

    string m_Chosen = "nobody";
    bool m_IsOpen = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        Write();
        ActivateView(true);
    }

    protected override bool OnUIButton(Button button)
    {
        if (ButtonToReference.TryGetValue(button, out object? reference)) m_Chosen = (string)reference;
        Write();
        return true;
    }

    protected override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (toggle is not Foldout) return true;
        m_IsOpen = onOff;
        Write();
        return true;
    }

    void Write()
    {
        RecycleUIElements();
        SetTitle("Written in code");
        CreateSubTitle("Every line is a copy of a template.");
        CreateProperty("Chosen", m_Chosen);
        CreateSpace();
        CreateFoldout("The cast", isOpen: m_IsOpen);
        if (m_IsOpen) CreateList("Creatures", s_Cast);
        CreateCategory("Settings");
        CreateToggle("Vibration", isOn: true);
        CreateSlider("Volume", 0.6f);
    }
}
