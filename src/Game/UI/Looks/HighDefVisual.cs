using PawBrawl.Data.Saves;

namespace PawBrawl.UI.Looks;

/// <summary>Something to look at that only the better graphics have.</summary>
public sealed class HighDefVisual : TQBehaviour
{
    protected override void OnCreate()
    {
        base.OnCreate();
        Object.SetActive(MainSave.QualityLevel == EQualityLevel.Medium);
    }
}
