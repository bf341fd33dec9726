using PawBrawl.Data.Collection;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Match.Bodies;

/// <summary>With what the avatar catches creatures, and what that is good for. The choice is remembered.</summary>
public sealed class CaptureNet : TQBehaviour
{
    [Setting] ENetType m_Net = ENetType.Count;

    CaptureNetRSD? m_CaptureNetRSD;

    /// <summary>After the avatar took another one.</summary>
    public static event Action? OnNetChanged;

    /// <summary>The one that the player's avatar has; none in an arena.</summary>
    public static CaptureNet? InHand { get; private set; }

    /// <summary>Count without a net.</summary>
    public ENetType Net => m_Net;

    /// <summary>What the bag knows of it; none for the one that he begins with.</summary>
    public CaptureNetData? CaptureNetData { get; private set; }

    /// <summary>Tries that it adds.</summary>
    public int TryCount => m_CaptureNetRSD?.TryCount ?? 0;

    /// <summary>How much a won game takes from a creature.</summary>
    public float Ability => m_CaptureNetRSD?.Abilty ?? 0;
    public EItemUsage NetUsage => m_CaptureNetRSD?.NetUsage ?? EItemUsage.Infinite;

    public void ChangeNetEquipped(CaptureNetData? netData)
    {
        if (netData == null) return;
        (CaptureNetData, m_Net) = (netData, netData.NetType);
        m_CaptureNetRSD = CaptureNetRSD.GetNetInfo(m_Net);
        ProgressionSave.EquippedNet = m_Net.ToString();
        OnNetChanged?.Invoke();
    }

    /// <summary>The remembered one, or the plain one when none of those are left.</summary>
    public void TakeFromBag()
    {
        var nets = DataManager.MyInventoryData.Elements?.Values.OfType<CaptureNetData>().Where(static net => net.Amount != 0).ToList() ?? [];
        ChangeNetEquipped(nets.Find(net => net.NetType == m_Net) ?? nets.Find(static net => net.NetType == ENetType.Base));
    }

    /// <summary>A capture costs one of those that are counted. The last one stays in the hand until he takes another from the bag.</summary>
    public void UseUp()
    {
        if (NetUsage == EItemUsage.Unit && CaptureNetData is { Amount: > 0 } bag) bag.Amount--;
    }

    /// <param name="buddyAge">1 to 5.</param>
    public EDifficultyQTE GetDifficultyForBuddy(int buddyAge) => m_CaptureNetRSD?.GetBuddyDifficulty(buddyAge) ?? EDifficultyQTE.Count;
    public bool IsBubbyCatchable(int buddyAge) => m_CaptureNetRSD?.IsBubbyCatchable(buddyAge) == true;

    protected override void OnCreate()
    {
        base.OnCreate();
        InHand = this;
        if (Enum.TryParse(ProgressionSave.EquippedNet, out ENetType chosen)) m_Net = chosen;
        m_CaptureNetRSD = CaptureNetRSD.GetNetInfo(m_Net);
    }
}
