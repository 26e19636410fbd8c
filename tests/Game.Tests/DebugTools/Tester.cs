using Engine.Input;
using Engine.Objects;
using Engine.Ui;
using Talvik.DebugTools.Menu;

namespace Game.Tests.DebugTools;

/// <summary>Somebody who plays with the debug tools open, and finds their rows by what they say.</summary>
internal sealed class Tester
{
    private readonly Play _play;
    private readonly SceneObject _tools;

    public Tester(Play play)
    {
        _play = play;
        _tools = play.Host.OpenDebugTools();
        play.Frame();
    }

    public DebugMenu Menu => _tools.GetBelow<DebugMenuPanel>()!.Menu;
    public DebugUIPanelBehaviour? Page => _tools.GetBelow<DebugUIPanelBehaviour>();
    public SceneObject Rows => Page!.Object.GetBelow<ScrollView>()!.Content.Object;
    public List<string> Texts => Rows.GetAllBelow<Label>().ConvertAll(label => label.Text);

    public static void Tap(Play play, int times, float pause = 0.1f, float x = 0.82f)
    {
        for (int i = 0; i < times; i++)
        {
            play.Ui.MoveTo(GameScreen.Size * new Vector2(x, 0.78f));
            play.Press(ControlPaths.PointerButton);
            play.For(pause);
        }
        play.For(0.4f);
    }

    public void Open(string page)
    {
        Menu.HideAllPanels();
        Menu.ShowRootPanel();
        _play.For(0.1f);
        Click(page);
        _play.For(0.3f);
        Assert.Equal(page, Page!.TitleText);
    }

    /// <summary>The button with this text, or the control beside it.</summary>
    public T Row<T>(string text) where T : Control =>
        Rows.Children.First(row => row.Active && row.GetBelow<Label>()?.Text == text).GetBelow<T>()!;

    /// <summary>Scrolls to the button and clicks it with the pointer.</summary>
    public void Click(string text)
    {
        var button = Row<Button>(text);
        Page!.Object.GetBelow<ScrollView>()!.Show(button.Rect, instant: true);
        _play.Frame();
        _play.Ui.MoveTo(new Vector2(button.Rect.Centre.X, button.Rect.Centre.Y));
        _play.Press(ControlPaths.PointerButton);
    }
}
