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

internal static class AlignSteps
{
    /// <summary>How much of the spare room lies before the things.</summary>
    public static float Offset(this Align align, float spare) => align switch
    {
        Align.Start => 0,
        Align.Centre => spare / 2,
        _ => spare,
    };
}
