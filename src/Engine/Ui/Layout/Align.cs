namespace Engine.Ui;

/// <summary>Where things stand in the room that they do not fill.</summary>
public enum Align
{
    /// <summary>Left or top.</summary>
    Start,
    Centre,
    /// <summary>Right or bottom.</summary>
    End,
}
