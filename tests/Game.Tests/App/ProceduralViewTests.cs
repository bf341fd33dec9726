/*
 * Checks that a view written by code reuses its elements instead of piling up new ones. The test
 * builds the object tree by hand, with a content area and one template for each kind of element,
 * and adds CastView last because that writes its list as soon as it is created. CastView notes
 * each button it hears in Chosen, so a listener attached twice would show up as a double entry.
 */
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Game.Tests.App;

public sealed class ProceduralViewTests : IDisposable
{
    readonly TestGame m_Game = new();
    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void A_view_is_written_again_with_the_same_elements_and_hears_them_once()
    {
        m_Game.Loop.Add(new UserInterface());
        var screen = new SceneObject("Screen");
        screen.Add<Canvas>();
        var content = new SceneObject("Content", new SceneObject("ProceduralView", screen));
        content.Add<Area>();
        var templates = new SceneObject("Templates", screen);
        foreach (string name in new[] { "Title", "SubTitle", "Property", "Category" }) new SceneObject(name, templates).Add<Text>();
        new SceneObject("Space", templates).Add<Area>();
        new SceneObject("Button", templates).Add<Button>();
        new SceneObject("Toggle", templates).Add<Toggle>();
        new SceneObject("Foldout", templates).Add<Foldout>();
        new SceneObject("Slider", templates).Add<Slider>();

        var view = screen.Add<CastView>();
        // Kept to compare instances: the second writing must give back these very objects in the
        // same order.
        var first = content.Children.ToArray();
        Assert.Equal("Cast: <color=red>2</color>", first[0].Get<Text>()!.Value);
        view.Write();
        Assert.Equal(first, content.Children);
        content.Find("Tobo")!.Get<Button>()!.Click();
        Assert.Equal(["Tobo"], view.Chosen);

        // Made while the view is hidden, left out when it is shown, then needed after all.
        view.ActivateView(false);
        view.Write("Nalani", "Tobo", "Kiri");
        view.Write();
        view.ActivateView(true);
        view.Write("Nalani", "Tobo", "Kiri");
        // Kiri's button was made while hidden, set aside by the shorter list and then taken up
        // again, yet one click is heard once.
        content.Find("Kiri")!.Get<Button>()!.Click();
        Assert.Equal(["Tobo", "Kiri"], view.Chosen);
    }

    sealed class CastView : ProceduralViewUI
    {
        public List<object> Chosen { get; } = [];

        public void Write() => Write("Nalani", "Tobo");

        public void Write(params string[] names)
        {
            // Hands the present elements back first, so that CreateList can take them again.
            RecycleUIElements();
            CreateList("Cast", names);
        }

        protected override void OnCreate()
        {
            base.OnCreate();
            Write();
            ActivateView(true);
        }

        protected override bool OnUIButton(Button button)
        {
            // Turns the button back into the entry it was made for, here the name.
            Chosen.Add(ButtonToReference[button]);
            return true;
        }
    }
}
