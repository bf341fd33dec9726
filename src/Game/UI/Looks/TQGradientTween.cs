using System.Collections;
using PawBrawl.UI.Buttons;

namespace PawBrawl.UI.Looks;

/// <summary>Leads a button from one complete look to another.</summary>
public static class TQGradientTween
{
    public enum ColorTweenMode { All, RGB, Alpha }

    public interface ITween
    {
        float duration { get; }
        bool ignoreTimeScale { get; }
        bool ValidTarget();
        void TweenValue(float fraction);
    }

    public struct GradientTween : ITween
    {
        Action<ButtonVisual>? m_Target;

        public ButtonVisual StartButtonVisual { get; set; }
        public ButtonVisual TargetButtonVisual { get; set; }
        public ColorTweenMode tweenMode { get; set; }

        /// <summary>Seconds.</summary>
        public float duration { get; set; }
        public bool ignoreTimeScale { get; set; }

        public readonly bool ValidTarget() => m_Target != null;
        public void AddOnChangedCallback(Action<ButtonVisual> callback) => m_Target += callback;
        public readonly void TweenValue(float fraction) => m_Target?.Invoke(ButtonVisual.Lerp(StartButtonVisual, TargetButtonVisual, fraction));
    }

    /// <summary>Runs one tween at a time on a component.</summary>
    public sealed class TweenRunner<T> where T : struct, ITween
    {
        Component? m_CoroutineContainer;
        Routine? m_Tween;

        public void Init(Component coroutineContainer) => m_CoroutineContainer = coroutineContainer;

        /// <summary>On a hidden component the end is there at once.</summary>
        public void StartTween(T info)
        {
            if (m_CoroutineContainer == null)
            {
                TQLog.Warning("Coroutine container not configured... did you forget to call Init?");
                return;
            }
            StopTween();
            if (m_CoroutineContainer.Object.ActiveInHierarchy) m_Tween = m_CoroutineContainer.StartRoutine(Start(info));
            else info.TweenValue(1);
        }

        public void StopTween()
        {
            m_Tween?.Stop();
            m_Tween = null;
        }

        static IEnumerator Start(T info)
        {
            if (!info.ValidTarget()) yield break;
            for (float time = 0; time < info.duration;)
            {
                time += info.ignoreTimeScale ? World.Clock.RealDelta : World.Clock.Delta;
                info.TweenValue(Math.Clamp(time / info.duration, 0, 1));
                yield return null;
            }
            info.TweenValue(1);
        }
    }
}
