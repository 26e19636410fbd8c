namespace Engine.Content;

/// <summary>What an authored text can be the name of. Such names are checked when content loads.</summary>
public enum NameKind
{
    /// <summary>Any text will do.</summary>
    None,

    /// <summary>A recipe in the folder "figures", such as "hero.kez".</summary>
    Figure,

    /// <summary>A state or parameter of some figure's animations, such as "Cast".</summary>
    Animation,

    /// <summary>A scene's asset name, such as "scenes/hub".</summary>
    Scene,

    /// <summary>The path of a key or button, such as "&lt;Keyboard&gt;/q".</summary>
    Control,

    /// <summary>A number that the game counts up, by its key.</summary>
    Counter,

    /// <summary>A spot of the interface that can be pointed at, by its id.</summary>
    Anchor,
}
