using PawBrawl.App.Panels;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>The interface of a page of the toolkit: writes down what its controls tell, and does what the page says.</summary>
sealed class ToolkitPage : BaseUI
{
    [NotSetting] public Dictionary<string, Action> Presses { get; } = [];

    protected override bool OnUIButton(Button button) => Tell($"{button.Name} was pressed", Presses.GetValueOrDefault(button.Name));
    protected override bool OnUIToggle(Toggle toggle, bool onOff) => Tell($"{toggle.Name} is {(onOff ? "on" : "off")}", onOff ? Presses.GetValueOrDefault(toggle.Name) : null);
    protected override bool OnUIInputField(InputField field, string text) => Tell($"{field.Name} has \"{text}\"", null);
    protected override bool OnUISlider(Slider slider, float value) => Tell($"{slider.Name} is at {value:0.00}", null);

    public bool Tell(string what, Action? action)
    {
        Log.Info("Toolkit: " + what);
        if (Object.Find("HeardText")?.Get<Text>() is { } heard) heard.Value = what;
        action?.Invoke();
        return true;
    }
}
