using System.Collections;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Gives texts that shrink to fit, such as the labels of a row of buttons, one size: that of the smallest.</summary>
public sealed class TmpTextNormalizer : Component, ISized
{
    [Setting] bool m_ActiveOnChildren;
    [Setting] List<Text> m_Texts = [];
    readonly Dictionary<Text, float> m_OwnSizes = [];

    public void AddText(Text? text)
    {
        if (text != null) m_Texts.Add(text);
    }

    public void ForceRefresh()
    {
        if (EnabledInHierarchy) StartRoutine(Normalize());
    }

    void ISized.OnSizeChanged()
    {
        foreach (var (text, size) in m_OwnSizes)
            if (text) (text.FontSize, text.Fit) = (size, ETextFit.Shrink);
        m_OwnSizes.Clear();
        ForceRefresh();
    }

    protected override void OnStart()
    {
        if (m_ActiveOnChildren) m_Texts.AddRange(Object.GetAll<Text>());
        ForceRefresh();
    }

    /// <summary>After the frame's layout.</summary>
    IEnumerator Normalize()
    {
        yield return Wait.EndOfFrame;
        m_Texts.RemoveAll(t => !t);
        if (m_Texts.Count == 0) yield break;
        float smallest = m_Texts.Min(t => t.ShownSize);
        foreach (var text in m_Texts)
        {
            m_OwnSizes.TryAdd(text, text.FontSize);
            (text.FontSize, text.Fit) = (smallest, ETextFit.Overflow);
        }
    }
}
