using System.Text.Json;
using Engine.Diagnostics;
using Talvik.Common.Data;

namespace Talvik.Build;

/// <summary>Finds what the build pipeline packed into the program.</summary>
public static class BuildInfoHelper<TBuildInfo> where TBuildInfo : Quarvel.Build.BuildInfo, new()
{
    public const string ResourcesPath = "BuildInfo";

    private static readonly JsonSerializerOptions FieldsAlone = new() { TypeInfoResolver = new FieldContractResolver() };

    /// <summary>A build without the packed file runs with the default values.</summary>
    public static TBuildInfo Current => Load() ?? Create();

    public static TBuildInfo? Load()
    {
        using var packed = typeof(TBuildInfo).Assembly.GetManifestResourceStream(ResourcesPath);
        return packed == null ? null : JsonSerializer.Deserialize<TBuildInfo>(packed, FieldsAlone);
    }

    public static TBuildInfo Create()
    {
        Log.Info($"Creating build info ({typeof(TBuildInfo).Name}) asset...");
        return new TBuildInfo();
    }
}
