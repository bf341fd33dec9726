using PawBrawl.Engine.Interface;

namespace PawBrawl.App.PopUps;

/// <summary>
/// Keeps what is typed into a pop-up's field for whoever opened it: by the form's tag and the field's own. Waits for its first
/// user.
/// </summary>
public sealed class PopupFormData : TQBehaviour
{
    static readonly Dictionary<string, Dictionary<string, string?>> s_FormDatas = [];

    [Setting] string m_FormTag = "", m_DataTag = "";

    /// <summary>Each form is given out once. None, with a line in the log, when there is none.</summary>
    public static IReadOnlyDictionary<string, string?>? GetForm(string formTag)
    {
        if (s_FormDatas.Remove(formTag, out var form)) return form;
        TQLog.Error($"Form {formTag} not found");
        return null;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_FormTag.Length == 0) TQLog.Error("FormTag must be defined to class your datas inside a form", this);
        else if (m_DataTag.Length == 0) TQLog.Error("DataTag must be defined to identify your data", this);
        else if (Get<InputField>() is not { } field) TQLog.Error("PopupFormData needs an InputField on the same object", this);
        else
        {
            Keep(null);
            field.Changed += Keep;
        }
    }

    void Keep(string? text)
    {
        if (!s_FormDatas.TryGetValue(m_FormTag, out var form)) s_FormDatas[m_FormTag] = form = [];
        form[m_DataTag] = text;
    }
}
