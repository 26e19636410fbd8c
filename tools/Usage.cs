/// <summary>How every tool answers --help and wrong arguments.</summary>
internal static class Usage
{
    /// <returns>The exit code: 0 where help was asked for, else 2.</returns>
    public static int Print(string[] arguments, string usage)
    {
        bool asked = arguments is ["--help" or "-h"];
        (asked ? Console.Out : Console.Error).WriteLine(usage);
        return asked ? 0 : 2;
    }
}
