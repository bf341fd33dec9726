using System.Globalization;
using PawBrawl.App.Panels;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Hud.Developers;

/// <summary>For developers: a button for each level.</summary>
public sealed class LevelSelectorUI : ProceduralViewUI
{
    const char c_BeforeIndex = '_';

    /// <summary>Gets the level's index.</summary>
    public static Action<int>? OnLevelSelected { get; set; }

    public void CreateUI()
    {
        RecycleUIElements();
        LevelDesignRSD.Init();
        for (int i = 0; i < LevelDesignRSD.LevelCount; i++)
            CreateButton(LevelDesignRSD.GetLevel(i, loop: false)!.Name, suffix: c_BeforeIndex + i.ToString(CultureInfo.InvariantCulture));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ActivateView(true);
    }

    protected override void OnStart()
    {
        base.OnStart();
        CreateUI();
        RSD.RegisterOnPullSuccess(CreateUI, isRsdObject: false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        RSD.UnregisterOnPullSuccess(CreateUI);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.LastIndexOf(c_BeforeIndex) is var at && at < 0) return false;
        if (int.TryParse(button.Name.AsSpan(at + 1), CultureInfo.InvariantCulture, out int level)) OnLevelSelected?.Invoke(level);
        else TQLog.Error($"LevelSelectorUI.OnUIButton() failed - btn.name: {button.Name}");
        return true;
    }
}
