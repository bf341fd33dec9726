/*
 * Runs one shared search for all registered filters, then sorts the result out for each of them.
 * Update paces the searches and Detect does one; adding or removing a filter recomputes the types
 * and the distance that the search uses. Each filter keeps a signature of what it last saw, and
 * its callback runs only when that differs.
 */
using System.Globalization;
using System.Text;
using PawBrawl.App.Interactions;

namespace PawBrawl.Match.Bodies;

/// <summary>Looks around a world object four times a second and tells when something changed, also who is the nearest.</summary>
public sealed class Detector : TQObject
{
    const float c_DetectionFrequence = 0.25f;
    const string c_Nothing = "null";

    readonly List<DetectFilter> m_AllFilter = [];
    EObjectType[] m_TypeToDetect = [];
    float m_Time, m_MaxDistanceToDetect = float.NegativeInfinity;
    int m_FilterUID;

    public ActionWorldObject? OriginObject { get; set; }

    /// <summary>Things behind obstacles are not seen.</summary>
    public bool NoObstacle { get; set; }

    /// <param name="onDetectionChange">Given what is there, nearest first, or none. The first look always tells.</param>
    /// <returns>The number by which the filter is removed.</returns>
    public int AddElementToDetect(DetectFilter filter, Action<ActionWorldObject[]?> onDetectionChange)
    {
        filter.OnChange = onDetectionChange;
        filter.UID = m_FilterUID++;
        m_AllFilter.Add(filter);
        Refresh();
        return filter.UID;
    }

    public void RemoveElementToDetect(int filterUID)
    {
        if (m_AllFilter.FindIndex(f => f.UID == filterUID) is >= 0 and var index) m_AllFilter.RemoveAt(index);
        Refresh();
    }

    public override void Update()
    {
        base.Update();
        if (OriginObject == null || m_TypeToDetect.Length == 0) return;
        m_Time += World.Clock.Delta;
        // The time beyond the quarter second is dropped, so looks come slightly further apart than
        // that.
        if (m_Time <= c_DetectionFrequence) return;
        m_Time = 0;
        Detect();
    }

    /// <summary>Looks now.</summary>
    public void Detect()
    {
        // OriginObject must be set before a direct call; only Update checks it.
        var near = OriginObject!.GetNearObject(m_MaxDistanceToDetect, m_TypeToDetect, onScreen: false, NoObstacle);
        // Loops over a copy, since a callback may add or remove filters.
        foreach (var filter in m_AllFilter.ToArray())
            InvokeAtChange(filter, near.FindAll(o => (!filter.OnScreen || o.OnScreen) && ActionWorldObject.IsAvailableType(filter.Types, o.Type)));
    }

    static void InvokeAtChange(DetectFilter filter, List<ActionWorldObject> found)
    {
        string seen = Signature(found);
        if (filter.LastSeen == seen) return;
        filter.LastSeen = seen;
        filter.OnChange(found.Count == 0 ? null : filter.OnlyTheNearest ? [found[0]] : [.. found]);
    }

    /// <summary>
    /// Count and UIDs in the order found: UIDs 7 and 3 give "2_7_3". Two that swap places therefore
    /// count as a change, and so does a farther one that comes or goes, even for a filter that
    /// wants only the nearest.
    /// </summary>
    static string Signature(List<ActionWorldObject> found)
    {
        if (found.Count == 0) return c_Nothing;
        var text = new StringBuilder(found.Count.ToString(CultureInfo.InvariantCulture));
        foreach (var o in found) text.Append('_').Append(o.UID);
        return text.ToString();
    }

    void Refresh()
    {
        m_TypeToDetect = [.. m_AllFilter.SelectMany(f => f.Types).Distinct()];
        // Without filters the distance falls back to negative infinity, as Max would throw on an
        // empty sequence.
        m_MaxDistanceToDetect = m_AllFilter.Select(f => f.Distance).DefaultIfEmpty(float.NegativeInfinity).Max();
    }
}
