/*
 * Keeps an inactive template object and makes each notice by copying it beside the template,
 * switching the copy on and putting it in the wanted sorting layer. OnCreate finds the template
 * and makes this the Instance. The copy then comes and goes through its own MenuNotification, and
 * nothing here keeps track of it.
 */
using PawBrawl.UI.Layout;

namespace PawBrawl.UI.Controls;

/// <summary>Shows short notices over the menus, as copies of the template below it. Several can be seen at a time.</summary>
public sealed class MenuNotificationManager : TQBehaviour
{
    const string c_Template = "NotificationTemplate";

    SceneObject m_NotificationTemplate = null!;

    /// <summary>The latest.</summary>
    public static MenuNotificationManager? Instance { get; private set; }

    /// <param name="lifeTime">Seconds between coming and going.</param>
    public void ShowNotification(string text, float lifeTime, ECanvasSortingLayer sortingLayer)
    {
        if (m_NotificationTemplate == null) return;
        // MenuNotification reads Text when it starts and LifeTime when its entrance is over, so
        // both have to be set right after the copying.
        if (CreateNotification(sortingLayer) is { } notification) (notification.Text, notification.LifeTime) = (text, lifeTime);
        else TQLog.Error(m_NotificationTemplate.Name + " -> the notification template doesn't have any MenuNotification component", this);
    }

    public MenuNotification? CreateNotification(ECanvasSortingLayer sortingLayer)
    {
        var copy = m_NotificationTemplate.Copy(m_NotificationTemplate.Parent);
        copy.SetActive(true);
        CanvasUtility.SetSortingOrder(copy, sortingLayer, 0);
        return copy.Get<MenuNotification>();
    }

    public void DisableNotificationTemplates() => FindGameObject(out m_NotificationTemplate, c_Template, setActive: false);

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        DisableNotificationTemplates();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // A newer manager may have taken the place already, and must keep it.
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
