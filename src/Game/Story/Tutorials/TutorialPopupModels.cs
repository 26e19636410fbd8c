namespace Talvik.Tutorials;

public sealed class IntroCutsceneModel
{
    public Action? OnFinish;
}

/// <summary>The wall chart that explains combos.</summary>
public sealed class ComboFtuePopupModel
{
    public Action? DismissClicked;
}

/// <summary>The farewell after the first lessons.</summary>
public sealed class PostFtuePopupModel
{
    public Action? DismissClicked;
}

/// <summary>Says that there is nothing here yet.</summary>
public sealed class EndGamePopupModel
{
    public Action? DismissClicked;
}
