using Engine.Content.Forms;
using Engine.Content.Source;
using Engine.Objects;

namespace Engine.Content.Loading;

/// <summary>An asset that exists already, so that others can refer to it, and is yet to be filled.</summary>
internal sealed class AssetDraft
{
    private readonly Reading _reading;
    private readonly Asset _asset;
    private readonly FieldsForm _form;
    private readonly SourceValue _written;

    private AssetDraft(Reading reading, Asset asset, FieldsForm form, SourceValue written) =>
        (_reading, _asset, _form, _written) = (reading, asset, form, written);

    /// <summary>Nothing for a file that names no known kind, which is reported.</summary>
    /// <param name="known">A template that is there already and lacks only its objects.</param>
    public static AssetDraft? Create(string name, SourceValue file, ContentSources sources, Template? known = null)
    {
        var reading = new Reading(sources, name);
        var root = (KindForm)sources.Forms.Of(typeof(Asset));
        return reading.Complete(root, file, written =>
        {
            if (root.Open(written, reading) is not var (type, fields)) return null;
            var form = sources.Forms.Fields(type);
            if ((known ?? form.Create(fields, reading)) is not Asset asset) return null;
            if (asset is Template template)
            {
                string ownName = name[(name.LastIndexOf('/') + 1)..];
                template.Root = sources.Forms.Tree.Build(ownName, template is SceneTemplate ? WithChildrenOnly(fields) : fields, null,
                    reading) ?? new SceneObject(ownName);
            }
            if (known == null) sources.Add(name, asset);
            return new AssetDraft(reading, asset, form, fields);
        });
    }

    public void Fill()
    {
        _reading.FillParts();
        if (_asset is not Template) _form.Fill(_asset, _written, _reading);
        else if (_asset is SceneTemplate) _form.Fill(_asset, _written, _reading, static name => name.StartsWith('/'));
        _reading.FillParts();
    }

    /// <summary>The rest of a scene concerns the scene, not an object.</summary>
    private static SourceValue WithChildrenOnly(SourceValue scene) =>
        scene.With([.. scene.Fields.Where(field => field.Name.StartsWith('/'))]);
}
