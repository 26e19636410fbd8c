namespace Talvik.Abilities;

/// <summary>How soon a hero can make somebody dizzy who winds up a great blow.</summary>
internal enum Help
{
    /// <summary>Their card never does that, or they have fallen.</summary>
    None = 0,
    TooLate = 1,

    /// <summary>Their card will be ready before the blow comes, or has just been played.</summary>
    InTime = 2,
    Ready = 3,
}
