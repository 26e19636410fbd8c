/*
 * Turns a written call into an `AuthoredCall` that is bound to a live object of the scene. `Read`
 * resolves the target path, looks through what sits on that object for a member of the written
 * name, and passes the member's parameter type on to `ReadArgument`. `Describe` gives the schema
 * of the same three fields.
 */
using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
using Engine.Content.Source;
using Engine.Objects;

namespace Engine.Content.Forms;

/// <summary>{ "target": "../gate", "method": "Open", "argument": 2 }. Without a target the own object is meant.</summary>
internal sealed class CallForm(FormIndex forms) : ValueForm
{
    public override object? Read(SourceValue written, Reading reading)
    {
        if (written["method"] is not { Kind: SourceKind.Text } method)
        {
            reading.Report(written, $"{reading.Here} needs a call such as {{ \"target\": \"../gate\", \"method\": \"Open\" }}");
            return null;
        }
        // The made-up path takes the file and line of the call, so a report about it still has a
        // place to point to.
        var path = written["target"] ?? new SourceValue(written.File, written.Line, SourceKind.Text) { Text = "." };
        if (forms.Of(typeof(SceneObject)).Read(path, reading) is not SceneObject at) return null;
        object[] targets = [.. at.Behaviours, at, at.Transform];
        foreach (object target in targets)
        {
            // The first target with such a member wins: behaviours, then the object, then its
            // transform. An argument that does not fit ends the search and does not lead on to the
            // next target.
            if (AuthoredCall.Find(target.GetType(), method.Text) is not { } found) continue;
            return ReadArgument(written, found.GetParameters().FirstOrDefault()?.ParameterType, reading) is var (argument, fits) && fits
                ? new AuthoredCall(target, method.Text, argument)
                : null;
        }
        // A setter `set_Volume` is suggested as `Volume`, since `AuthoredCall.Find` puts the
        // prefix in front itself.
        var known = targets.SelectMany(target => AuthoredCall.Callable(target.GetType()))
            .Select(callable => callable.Name.Replace("set_", "", StringComparison.Ordinal));
        reading.Report(method, $"nothing on '{path.Text}' has a method '{method.Text}'{Suggestion.For(method.Text, known)}");
        return null;
    }

    /// <summary>
    /// The flag is needed because a null argument is right for a method without parameters: null
    /// with true is a call without a value, null with false a mistake.
    /// </summary>
    private (object? Argument, bool Fits) ReadArgument(SourceValue written, Type? wanted, Reading reading)
    {
        var argument = written["argument"];
        if (wanted != null && argument != null)
            return reading.Read(forms.Of(wanted), "argument", argument) is { } value ? (value, true) : (null, false);
        if (wanted == null && argument == null) return (null, true);
        reading.Report(argument ?? written,
            wanted == null ? "the method takes no argument" : $"the method needs an argument, a {wanted.Name}");
        return (null, false);
    }

    public override JsonObject Describe(SchemaWriter schema) => new()
    {
        ["type"] = "object",
        ["properties"] = new JsonObject
        {
            ["target"] = new JsonObject
            {
                ["type"] = "string",
                ["description"] = "The path of an object in this tree. Without it the own object is meant."
            },
            ["method"] = new JsonObject { ["type"] = "string", ["description"] = "A method or property of something on that object." },
            ["argument"] = new JsonObject(),
        },
        ["required"] = new JsonArray("method"),
        ["additionalProperties"] = false,
    };
}
