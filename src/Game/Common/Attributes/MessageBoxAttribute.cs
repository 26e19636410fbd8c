using Talvik.Common.Text;

namespace Talvik.Common.Attributes;

/// <summary>Something that authors should know when they fill the field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MessageBoxAttribute(string message) : Attribute
{
    public string Message => message;
    public Severity Severity { get; set; } = Severity.Info;
}
