using PawBrawl.App.Panels;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Bag;

/// <summary>The nets. Stars tell how hard a buddy of that age is with each; a press takes the net in hand.</summary>
public sealed class NetsContentTabRenderer : TabsContentRenderer
{
    const string c_Chosen = "card-chosen", c_Other = "card";

    static readonly Color s_Easy = Color.Parse("3FBF4F"), s_Normal = Color.Parse("FFAD00"), s_Hard = Color.Parse("F0504A"), s_Never = Color.Parse("2A3444");

    readonly Dictionary<Button, CaptureNetData> m_Nets = [];
    Button? m_SelectedButton;

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!m_Nets.TryGetValue(button, out var net)) return false;
        VoduzManager.Player.Live()?.CaptureNet.Live()?.ChangeNetEquipped(net);
        Highlight(button);
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (!FindGameObject(out var template, "NetItemTemplate", setActive: false)) return;
        foreach (var net in DataManager.MyInventoryData.Elements?.Values.OfType<CaptureNetData>().Where(static net => net.Amount != 0) ?? []) AddNet(template, net);
    }

    void AddNet(SceneObject template, CaptureNetData net)
    {
        net.UpdateDescription();
        var row = template.Copy(template.Parent);
        row.SetActive(true);
        if (row.Find("TitleItem")?.Get<Text>() is { } title) title.Value = net.DisplayName;
        if (row.Find("DescriptionItem")?.Get<Text>() is { } description) description.Value = net.Description;
        if (row.Find("AmountText")?.Get<Text>() is { } amount)
        {
            amount.Value = DisplayHelper.DisplayWithThousandsSeparator(net.Amount, "n0");
            amount.Object.Parent.Live()?.SetActive(net.Amount >= 0);
        }
        if (row.Find("NetImage")?.Get<Image>() is { } picture) ShowNet(picture, net.NetType);
        foreach (var (i, star) in (row.Find("StarsLayout")?.GetAll<Image>(includeInactive: true) ?? []).Index()) star.Tint = ColorOf(CaptureNetRSD.GetNetInfo(net.NetType), i + 1);
        if (row.Get<Button>() is not { } button) return;
        m_Nets[button] = net;
        if (VoduzManager.Player.Live()?.CaptureNet.Live()?.Net == net.NetType) Highlight(button);
        RegisterUICallback(row, false);
    }

    static void ShowNet(Image picture, ENetType net) => picture.Object.Add<UI.Looks.ItemPhoto>(photo => (photo.Models, photo.Yaw, photo.Pitch) = ($"Nets/{net}", 30, 16));

    static Color ColorOf(CaptureNetRSD? net, int age) =>
        net?.HardRange?.Contains(age) == true ? s_Hard : net?.NormalRange?.Contains(age) == true ? s_Normal : net?.EasyRange?.Contains(age) == true ? s_Easy : s_Never;

    void Highlight(Button button)
    {
        if (m_SelectedButton.Live()?.Get<Image>() is { } before) before.Style = c_Other;
        m_SelectedButton = button;
        if (button.Get<Image>() is { } face) face.Style = c_Chosen;
    }
}
