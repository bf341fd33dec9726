using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Events;

public sealed partial class RegisterUI
{
    /// <summary>The controls of one kind that are listened to, in order, each with what ends it.</summary>
    /// <param name="kind">As it appears in the log.</param>
    sealed class Registrations<T>(string kind, Func<T, Action> listen) where T : Control
    {
        readonly OrderedDictionary<T, Action> m_Listeners = new(ReferenceEqualityComparer.Instance);

        public IReadOnlyCollection<T> All => m_Listeners.Keys;

        public T? Find(Func<T, bool> matches) => m_Listeners.Keys.FirstOrDefault(c => c && matches(c));

        /// <summary>All active ones below the root.</summary>
        public void Add(SceneObject root, bool logError)
        {
            foreach (var control in root.GetAll<T>())
            {
                if (!m_Listeners.ContainsKey(control)) m_Listeners.Add(control, listen(control));
                else if (logError) TQLog.Error($"RegisterButtonsCallback() - Double {kind} registration detected on: {control.Name}", control);
            }
        }

        public void Remove(SceneObject root, bool logError)
        {
            foreach (var control in root.GetAll<T>(includeInactive: true))
            {
                if (m_Listeners.Remove(control, out var stop)) stop();
                else if (logError && control.EnabledInHierarchy)
                    TQLog.Error($"UnregisterButtonsCallback() - Unregistered {(kind == "dropdown" ? "dropDowns" : kind)} detected on: {control.Name}", control);
            }
            // Also forgets controls that were destroyed before their screen.
            for (int i = m_Listeners.Count - 1; i >= 0; i--)
                if (!m_Listeners.GetAt(i).Key) m_Listeners.RemoveAt(i);
        }
    }
}
