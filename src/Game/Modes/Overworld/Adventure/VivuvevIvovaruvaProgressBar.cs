/*
 * Translates steps of the road into nodes and a mark. OnCreate gathers the nodes in tree order, so
 * their order below this object has to be that of the road. Begin sets up the bar for a step and
 * MoveTo animates a later one; both use ToNodes, which scales the whole road to 48, two for each
 * of 24 nodes. The mark stands at its start position plus one offset per node, and FitNodes
 * replaces both values on a narrow bar.
 */
using System.Globalization;
using System.Numerics;
using MetaGames.VivuvevIvovaruva;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;

namespace PawBrawl.Modes.Overworld.Adventure;

public enum EProgressStatus { Blocked, Cleared, Current }

/// <summary>The road in small: a node for every two tiles, and a mark where the player stands.</summary>
public sealed class VivuvevIvovaruvaProgressBar : TQBehaviour
{
    const int c_MaxNumberOfTiles = 24, c_Depth = 4;
    const float c_IndicatorPart = 0.7f;

    /// <summary>From one node to the next.</summary>
    [Setting] float m_ProgressIndicatorMovementOffset = 65;

    /// <summary>A bar up to this width makes its nodes fit. 0 for one that is laid out already.</summary>
    [Setting] float m_ScreenThreshold = 1400;

    Area m_RootRectTransform = null!, m_ProgressNodesContainer = null!, m_ProgressIndicator = null!;
    List<VivuvevIvovaruvaProgressNode> m_ProgressNodeList = [];
    Vector2 m_IndicatorStartPosition;

    public void InitProgressNode(int currentTile)
    {
        if (m_ProgressNodeList.Count == 0) return;
        if (m_RootRectTransform.Width <= m_ScreenThreshold) FitNodes();
        // The cap leaves out the last node. A tile of 9 gives 4, so nodes 0 to 2 are cleared and
        // node 3 is current, while 48 is cut to 23 and stops at node 22.
        int count = Math.Min(currentTile / 2, c_MaxNumberOfTiles - 1);
        if (count > 0)
        {
            for (int i = 0; i < count; i++) m_ProgressNodeList[i].SetNodeActive(i < count - 1 ? EProgressStatus.Cleared : EProgressStatus.Current, isAnimated: false);
            UpdateProgressIndicator(count - 1);
        }
        else
        {
            m_ProgressNodeList[0].SetNodeActive(EProgressStatus.Blocked, isAnimated: false);
            UpdateProgressIndicator(0);
        }
    }

    public void UpdateProgressIndicator(int node)
    {
        if (m_ProgressIndicator != null) m_ProgressIndicator.AnchoredPosition = m_IndicatorStartPosition + new Vector2(m_ProgressIndicatorMovementOffset * node, 0);
    }

    public void ResetAllNodeStatus()
    {
        foreach (var (i, node) in m_ProgressNodeList.Index())
        {
            node.SetNodeActive(EProgressStatus.Blocked, isAnimated: false);
            UpdateProgressIndicator(i);
        }
    }

    public void SetProgressNodeStatus(int tile, EProgressStatus status)
    {
        // Tile 10 gives 5 reached and so node 4. Tile 1 reaches none and changes no node, though
        // the mark still goes to node 0.
        int reached = tile / 2, node = Math.Clamp(reached - 1, 0, c_MaxNumberOfTiles - 1);
        if (reached > 0 && node < m_ProgressNodeList.Count) m_ProgressNodeList[node].SetNodeActive(status, isAnimated: true);
        // Clearing a node leaves the mark alone, except at the very start, where it is put on node
        // 0.
        if (status == EProgressStatus.Current || reached - 1 < 1) UpdateProgressIndicator(node);
    }

    /// <summary>Shows a step of the road, which is longer than the nodes reach: they are spread over all of it.</summary>
    public void Begin(int step)
    {
        InitProgressNode(ToNodes(step));
        // InitProgressNode stops short of the last node, so the end of the road is completed here:
        // 48 clears node 22 and makes node 23 current.
        if (step >= Server.c_MaxTileCount) MoveTo(step);
    }

    /// <summary>The same while somebody watches.</summary>
    public void MoveTo(int step)
    {
        int tile = ToNodes(step);
        // Clearing comes first. Well past the end both calls land on node 23, which has to finish
        // as the current one.
        SetProgressNodeStatus(tile - 2, EProgressStatus.Cleared);
        SetProgressNodeStatus(tile, EProgressStatus.Current);
    }

    public void SetChapter(int chapter)
    {
        if (Object.Find("ChapterText")?.Get<Text>() is { } text) text.Value = chapter.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Who it is that stands there.</summary>
    public void SetFace(Sprite? face)
    {
        if (face != null && Object.Find("Who")?.Find("Portrait")?.Get<Image>() is { } image) (image.Sprite, image.Color) = (AvatarPortraits.Face(face), Color.White);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RootRectTransform = Get<Area>()!;
        FindComponent(out m_ProgressNodesContainer, "ProgressNodesContainer");
        if (FindComponent(out m_ProgressIndicator, "ProgressIndicator")) m_IndicatorStartPosition = m_ProgressIndicator.AnchoredPosition;
        m_ProgressNodeList = [.. NodesBelow(Object, c_Depth)];
    }

    /// <summary>
    /// Multiplied before it is divided, as whole numbers would otherwise give 0 for each step short
    /// of the end. Half the road gives 24, which is 12 nodes.
    /// </summary>
    static int ToNodes(int step) => step * 2 * c_MaxNumberOfTiles / Server.c_MaxTileCount;

    static IEnumerable<VivuvevIvovaruvaProgressNode> NodesBelow(SceneObject root, int depth)
    {
        if (depth == 0) yield break;
        foreach (var child in root.Children)
        {
            if (child.Get<VivuvevIvovaruvaProgressNode>() is { } node) yield return node;
            foreach (var below in NodesBelow(child, depth - 1)) yield return below;
        }
    }

    void FitNodes()
    {
        // A bar 1200 wide with 24 nodes gives 50 + 2 = 52, which is the side of a node and the new
        // offset of the mark; the mark's own side becomes 36.4.
        float width = MathF.Floor(m_RootRectTransform.Width / m_ProgressNodeList.Count) + 2;
        foreach (var node in m_ProgressNodeList) node.SetNodeSize(width, width);
        m_ProgressIndicatorMovementOffset = width;
        // Laid out at once, because the first node's X is read below as the start of the mark.
        m_ProgressNodesContainer.Live()?.LayoutNow();
        if (m_ProgressIndicator != null) m_ProgressIndicator.SizeDelta = new Vector2(width) * c_IndicatorPart;
        m_IndicatorStartPosition = new(m_ProgressNodeList[0].Get<Area>()!.AnchoredPosition.X, width);
    }
}
