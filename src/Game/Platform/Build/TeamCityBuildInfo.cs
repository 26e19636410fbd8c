using System.Text.RegularExpressions;
using Engine.Content;

namespace Talvik.Build;

/// <summary>What the build server knows about a build.</summary>
public partial class TeamCityBuildInfo : Quarvel.Build.BuildInfo
{
    /// <summary>The changelist of a build that no server made.</summary>
    public const int INVALID_CHANGELIST = 0;

    [Authored] private int _changelist = INVALID_CHANGELIST;

    /// <summary>Where in version control it comes from, as //depot/stream.</summary>
    [Authored] private string _stream = "Unknown";

    /// <summary>The shelved change that it was built with; 0 for none.</summary>
    [Authored] private int _shelf;

    [Authored] private string _flavour = "Invalid";

    public int Changelist { get => _changelist; set => _changelist = value; }
    public string Stream { get => _stream; set => _stream = value; }
    public int Shelf { get => _shelf; set => _shelf = value; }
    public string Flavour { get => _flavour; set => _flavour = value; }

    public bool IsLocal => _changelist == INVALID_CHANGELIST;
    public bool IsShelf => _shelf != 0;

    public string DisplayStream => STREAM_PATH_REGEX.Match(_stream) is { Success: true } match ? match.Groups["Stream"].Value : _stream;
    public string DisplayChangelist => IsShelf ? $"{_changelist}+{_shelf}" : $"{_changelist}";

    public string ToDisplayString() => IsLocal ? $"Local-{_flavour}" : $"{DisplayStream}@{DisplayChangelist}-{_flavour}";

    public override string ToString() => $"{base.ToString()}, Changelist: {_changelist}, Stream: {_stream}, Shelf: {_shelf}";

    [GeneratedRegex(@"//(?<Depot>\w+)/(?<Stream>\w+)")]
    private static partial Regex STREAM_PATH_REGEX { get; }
}
