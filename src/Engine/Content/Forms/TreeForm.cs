/*
 * Builds trees of scene objects from written records, and merges such records when one tree builds
 * on another. Build makes an object with its transform, then Take goes through the fields:
 * children call Build again, capitalised names go to AddPart, and the rest sets the object's own
 * values. Behaviours are attached at once but queued with FillLater, so their references can wait
 * until the tree stands. Change works on written values only and follows the same split into
 * children, parts and plain fields.
 */
using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
using Engine.Content.Source;
using Engine.Objects;
using Engine.Scenes;

namespace Engine.Content.Forms;

/// <summary>An object: its place, its behaviours by kind, and its children, whose names begin with a slash.</summary>
internal sealed class TreeForm(FormIndex forms) : ValueForm
{
    /// <summary>
    /// Take needs these names twice: to suggest one for a misspelt field, and to stay silent about
    /// known fields that it has not applied.
    /// </summary>
    private static readonly string[] OwnFields = ["from", "position", "turn", "scale", "layer", "active"];

    public override object? Read(SourceValue written, Reading reading) => Build("", written, null, reading);

    /// <summary>The whole tree with empty behaviours; the reading fills them when everything that they may refer to is there.</summary>
    public SceneObject? Build(string name, SourceValue written, SceneObject? parent, Reading reading) =>
        reading.Complete(this, written, complete =>
    {
        if (complete.Kind != SourceKind.Record)
        {
            reading.Report(complete, $"{reading.Here} needs an object in braces, not {complete}");
            return null;
        }
        // The transform comes first because the object is constructed with it, although its kind
        // is named among the fields that are taken later.
        var made = new SceneObject(name, transform: CreateTransform(complete, parent, reading));
        if (parent != null)
        {
            // Layer and parent are set before the fields are taken, so that a written "layer" can
            // replace the inherited one.
            made.Layer = parent.Layer;
            made.SetParent(parent, keepWorld: false);
        }
        foreach (var field in complete.Fields) Take(made, field, reading);
        return made;
    });

    public override SourceValue Change(SourceValue old, SourceValue change, Reading reading)
    {
        (old, change) = (Open(old), Open(change));
        // A change with its own "from" names another base, so it replaces the old tree instead of
        // being merged into it.
        if (change.Kind != SourceKind.Record || change["from"] != null || old.Kind != SourceKind.Record) return change;
        // The old tree is completed from its template first, or inherited children and behaviours
        // would seem to be missing. If that gives nothing, the old value stays.
        if (old["from"] != null) return reading.Complete(this, old, complete => Change(complete, change, reading)) ?? old;
        var fields = old.Fields.ToList();
        // A null removes a known field: "/Lamp": null drops that child. A name that is not there
        // yet is added, unless the change is a null or a step into it, which would have nothing to
        // act on and is reported.
        foreach (var field in change.Fields)
        {
            var (name, below) = SourcePath.Split(field.Name, field.Value);
            int at = fields.FindIndex(known => known.Name == name);
            if (at >= 0 && below.Kind == SourceKind.None) fields.RemoveAt(at);
            else if (at >= 0) fields[at] = fields[at] with { Value = ChangeField(name, fields[at].Value, below, reading) };
            else if (below.IsStep || below.Kind == SourceKind.None)
                reading.Report(field, $"there is no '{name}' to change{Suggestion.For(name, fields.Select(known => known.Name))}");
            else fields.Add(new SourceField(name, field.Line, below));
        }
        return old.With([.. fields]);
    }

    /// <summary>
    /// Describe calls itself for the children. This ends only because schema.Refer stands between,
    /// which must not run the function again for SceneObject while it is running.
    /// </summary>
    public override JsonObject Describe(SchemaWriter schema) => schema.Refer(typeof(SceneObject), () =>
    {
        var properties = new JsonObject
        {
            ["position"] = forms.Of(typeof(Vector3)).Describe(schema),
            ["turn"] = forms.Of(typeof(Quaternion)).Describe(schema),
            ["scale"] = new JsonObject { ["type"] = new JsonArray("number", "array") },
            ["layer"] = forms.Of(typeof(Layer)).Describe(schema),
            ["active"] = forms.Of(typeof(bool)).Describe(schema),
            ["installers"] = forms.Of(typeof(IInstaller[])).Describe(schema), // of scenes only
        };
        // Sorting by ordinal name keeps the schema's order independent of the order in which
        // classes are found.
        var parts = forms.Kinds.AllOf(typeof(Behaviour)).Concat(forms.Kinds.AllOf(typeof(Transform)));
        foreach (var type in parts.OrderBy(type => type.Name, StringComparer.Ordinal))
            properties[type.Name] = forms.Text(type).Describe(schema);
        return SchemaWriter.Braces("An object: its place, its behaviours by kind, and its children, whose names begin with a slash.",
            properties, ("^/[^./]+$", Describe(schema)));
    });

    /// <summary>
    /// Children and known parts are merged field by field; anything else, an unknown kind included,
    /// is replaced as a whole.
    /// </summary>
    private SourceValue ChangeField(string name, SourceValue old, SourceValue change, Reading reading)
    {
        if (IsChild(name)) return Change(old, change, reading);
        return KindIndex.IsKindName(name) && FindPart(name) is { } type ? forms.Fields(type).Change(old, change, reading) : change;
    }

    /// <summary>
    /// When a value does not fit, its form reports that and returns null, so the condition fails
    /// and control falls through to the last test. OwnFields stops a second report there: a bad
    /// "position" gives one message. "from" also ends there without effect. "scale" takes a single
    /// number as well as [x, y, z].
    /// </summary>
    private void Take(SceneObject made, SourceField field, Reading reading)
    {
        var (name, _, value) = field;
        if (IsChild(name)) reading.Under(name, () => Build(name[1..], value, made, reading));
        else if (KindIndex.IsKindName(name)) AddPart(made, field, reading);
        else if (name == "position" && reading.Read(forms.Of(typeof(Vector3)), name, value) is Vector3 position)
            made.Transform.LocalPosition = position;
        else if (name == "turn" && reading.Read(forms.Of(typeof(Quaternion)), name, value) is Quaternion turn)
            made.Transform.LocalRotation = turn;
        else if (name == "scale" && value.Kind == SourceKind.Number) made.Transform.LocalScale = new Vector3((float)value.Number);
        else if (name == "scale" && reading.Read(forms.Of(typeof(Vector3)), name, value) is Vector3 scale)
            made.Transform.LocalScale = scale;
        else if (name == "layer" && reading.Read(forms.Of(typeof(Layer)), name, value) is Layer layer) made.Layer = layer.Number;
        else if (name == "active" && reading.Read(forms.Of(typeof(bool)), name, value) is bool active) made.Active = active;
        else if (!OwnFields.Contains(name))
            reading.Report(field,
                $"an object has no '{name}'{Suggestion.For(name, OwnFields)} Children are written \"/{name}\", behaviours with a capital.");
    }

    private void AddPart(SceneObject made, SourceField field, Reading reading)
    {
        if (FindPart(field.Name) is not { } type)
        {
            // Nothing is found both for an unknown name and for one that several classes share;
            // Explain tells the two apart.
            reading.Report(field, forms.Kinds.Explain(KindOf(field.Name), typeof(Behaviour), typeof(Transform)));
            return;
        }
        // A transform was already made by CreateTransform, so a field that names its kind only
        // fills it. A behaviour is created and attached here.
        object? part = made.Transform;
        if (typeof(Behaviour).IsAssignableFrom(type))
        {
            part = forms.Fields(type).Create(field.Value, reading);
            if (part is not Behaviour behaviour) return;
            made.Attach(behaviour);
            if (field.Value["enabled"] is { Kind: SourceKind.Flag } enabled) behaviour.Enabled = enabled.Flag;
        }
        // A transform written as text was read completely in CreateTransform and has nothing left
        // to fill. A behaviour is queued however it is written.
        if (field.Value.Kind != SourceKind.Text || part is Behaviour) reading.FillLater(made, field.Name, part, field.Value);
    }

    /// <summary>Children have the kind of place that their parent has, if they name none. Some kinds are written as a text.</summary>
    private Transform CreateTransform(SourceValue written, SceneObject? parent, Reading reading)
    {
        // The first field that names a kind of transform decides. If its value cannot be read, a
        // plain Transform stands in, so the object and its children can still be built.
        foreach (var field in written.Fields)
        {
            if (!KindIndex.IsKindName(field.Name) || forms.Kinds.Find(field.Name, typeof(Transform)) is not { } named) continue;
            object? made = field.Value.Kind == SourceKind.Text
                ? reading.Read(forms.Text(named), field.Name, field.Value)
                : forms.Fields(named).Create(field.Value, reading);
            return made as Transform ?? new Transform();
        }
        // nonPublic lets this also use a parameterless constructor that is not public.
        return parent == null ? new Transform() : (Transform)Activator.CreateInstance(parent.Transform.GetType(), nonPublic: true)!;
    }

    /// <summary>Several behaviours of a kind are told apart by a word behind a colon: "Tweener:show".</summary>
    private static string KindOf(string name) => name.Split(':')[0];

    /// <summary>
    /// Behaviours are searched first, so one wins over a transform of the same name. "Tweener:show"
    /// is looked up as "Tweener", while the full name still keeps the fields apart in Change.
    /// </summary>
    private Type? FindPart(string name) =>
        forms.Kinds.Find(KindOf(name), typeof(Behaviour)) ?? forms.Kinds.Find(KindOf(name), typeof(Transform));

    /// <summary>Without the name of the asset's kind.</summary>
    private static SourceValue Open(SourceValue written) =>
        written.Fields is [{ Name: nameof(Template) or nameof(SceneTemplate) } only] ? only.Value : written;

    private static bool IsChild(string name) => name.StartsWith('/');
}
