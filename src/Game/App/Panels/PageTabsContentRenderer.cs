/*
 * Shows, hides and animates the header, body and footer that belong to a tab. SetRootPage finds
 * them by the name of the tab's root, so that root must be set first, and hands those found to the
 * hooks. Selecting plays the animation forwards; unselecting plays it mirrored and hides each part
 * at its end.
 */
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Panels;

/// <summary>A tab whose parts also stand in the page's "Header", "Body" and "Footer", each under the tab's own name.</summary>
public abstract class PageTabsContentRenderer : TabsContentRenderer
{
    const string c_Animation = "ContentSelect";

    protected SceneObject? m_PageRoot, m_HeaderRoot, m_BodyRoot, m_FooterRoot;
    /// <summary>
    /// With three parts three animations end, but the first to end sets this, and the other two
    /// return early. Unselecting clears it for the next time.
    /// </summary>
    bool m_AlreadyPlayedEndAnimation;

    public void SetRootPage(SceneObject? page)
    {
        // Without a page the parts found earlier stay in use.
        if (page == null) return;
        m_PageRoot = page;
        m_HeaderRoot = Find("Header", OnHeaderFound);
        m_BodyRoot = Find("Body", OnBodyFound);
        m_FooterRoot = Find("Footer", OnFooterFound);

        SceneObject? Find(string band, Action<SceneObject> found)
        {
            var part = page.Find(band)?.Find(Root!.Name);
            if (part != null) found(part);
            return part;
        }
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        // A page with none of the three parts plays nothing here, so OnSelectedEndAnimation isn't
        // called.
        foreach (var part in Parts()) AnimActivator.PlayAnimations(part, c_Animation, onEndAnimation: () =>
        {
            if (m_AlreadyPlayedEndAnimation) return;
            m_AlreadyPlayedEndAnimation = true;
            OnSelectedEndAnimation();
        }, lookInChildren: false, stopImmediatly: UseInstantAnim);
        foreach (var part in Parts()) part.SetActive(true);
    }

    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        // The part may be gone by the time its animation ends, hence the check through Live.
        foreach (var part in Parts()) AnimActivator.PlayAnimations(part, c_Animation, mirrored: true, () => part.Live()?.SetActive(false), lookInChildren: false, stopImmediatly: UseInstantAnim);
        m_AlreadyPlayedEndAnimation = false;
    }

    protected virtual void OnHeaderFound(SceneObject header) { }
    protected virtual void OnBodyFound(SceneObject body) { }
    protected virtual void OnFooterFound(SceneObject footer) { }

    /// <summary>Once for each time that the tab is chosen.</summary>
    protected virtual void OnSelectedEndAnimation() { }

    /// <summary>Those that the page has.</summary>
    protected SceneObject[] Parts() => [.. new[] { m_HeaderRoot, m_BodyRoot, m_FooterRoot }.OfType<SceneObject>().Where(static part => part != null)];
}
