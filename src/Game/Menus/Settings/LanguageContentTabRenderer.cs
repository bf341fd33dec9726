using PawBrawl.App.Panels;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Settings;

/// <summary>In which language the game speaks: a card for each, named as <see cref="ESystemLanguage"/> has it.</summary>
public sealed class LanguageContentTabRenderer : TabsContentRenderer
{
    public override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (!Enum.TryParse(toggle.Name, out ESystemLanguage language)) return false;
        if (onOff) MainSave.Language = language;
        return true;
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        if (MainSave.Language is var chosen and not ESystemLanguage.Unknown) Root.Live()?.Find(chosen.ToString())?.Get<Toggle>()?.SetSilently(true);
    }
}
