using System.Globalization;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>For developers: what an ultimate's charge is made of.</summary>
public sealed class UltimateButtonDebugUI : TQBehaviour
{
    readonly (Image? Image, Text? Text)[] m_Parts = new (Image?, Text?)[3];

    public void Refresh(float ultimateCost, float durationCharge, float perfCharge, float bonusCharge)
    {
        Show(0, durationCharge, ultimateCost);
        Show(1, perfCharge, ultimateCost);
        Show(2, bonusCharge, ultimateCost);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        string[] names = ["Duration", "Perf", "Bonus"];
        for (int i = 0; i < names.Length; i++)
        {
            m_Parts[i] = (Object.Find(names[i] + "Image")?.Get<Image>(), Object.Find(names[i] + "Text")?.Get<Text>());
            m_Parts[i].Image.IsValid($"UltimateButtonDebugUI.{names[i]}Image");
            m_Parts[i].Text.IsValid($"UltimateButtonDebugUI.{names[i]}Text");
        }
    }

    void Show(int part, float charge, float cost)
    {
        if (!Object.ActiveInHierarchy) return;
        if (m_Parts[part].Image is { } image) image.FillAmount = cost > 0 ? charge / cost : 0;
        if (m_Parts[part].Text is { } text) text.Value = MathF.Floor(charge).ToString(CultureInfo.InvariantCulture);
    }
}
