namespace Engine.Input;

/// <summary>
/// The names of things that a player can press or move. Keys are called "&lt;Keyboard&gt;/q", "&lt;Keyboard&gt;/1",
/// "&lt;Keyboard&gt;/leftShift", "&lt;Keyboard&gt;/leftArrow" and so on; capitals do not matter.
/// </summary>
public static class ControlPaths
{
    /// <summary>Where the pointer is, in pixels from the bottom left.</summary>
    public const string PointerPosition = "<Mouse>/position";

    /// <summary>How far the pointer went in this frame.</summary>
    public const string PointerDelta = "<Mouse>/delta";
    public const string PointerButton = "<Mouse>/leftButton";
    public const string RightButton = "<Mouse>/rightButton";

    /// <summary>Notches of the wheel in this frame; up is positive.</summary>
    public const string Scroll = "<Mouse>/scroll";

    public const string Enter = "<Keyboard>/enter";
    public const string Space = "<Keyboard>/space";
    public const string Escape = "<Keyboard>/escape";
    public const string Tab = "<Keyboard>/tab";
    public const string LeftShift = "<Keyboard>/leftShift";
    public const string RightShift = "<Keyboard>/rightShift";
    public const string Backspace = "<Keyboard>/backspace";
    public const string Delete = "<Keyboard>/delete";
    public const string Home = "<Keyboard>/home";
    public const string End = "<Keyboard>/end";
    public const string Left = "<Keyboard>/leftArrow";
    public const string Right = "<Keyboard>/rightArrow";
    public const string Up = "<Keyboard>/upArrow";
    public const string Down = "<Keyboard>/downArrow";

    /// <summary>Every path that a real key or the mouse answers to.</summary>
    public static IEnumerable<string> All =>
        [PointerPosition, PointerDelta, PointerButton, RightButton, Scroll, .. Enum.GetValues<KeyCode>().Select(Of)];

    public static string Of(KeyCode key) => "<Keyboard>/" + key switch
    {
        >= KeyCode.Digit0 and <= KeyCode.Digit9 => ((char)key).ToString(),
        KeyCode.Left or KeyCode.Right or KeyCode.Up or KeyCode.Down => key.ToString().ToLowerInvariant() + "Arrow",
        _ => char.ToLowerInvariant(key.ToString()[0]) + key.ToString()[1..],
    };

    /// <summary>What stands on the key: "Q", "1", "Escape".</summary>
    public static string NameOf(string path)
    {
        string name = path[(path.LastIndexOf('/') + 1)..];
        return name.Length == 0 ? "" : char.ToUpperInvariant(name[0]) + name[1..];
    }
}
