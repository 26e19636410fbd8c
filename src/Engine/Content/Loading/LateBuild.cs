using Engine.Content.Source;

namespace Engine.Content.Loading;

/// <summary>A template whose tree is made when somebody first asks for it.</summary>
internal sealed class LateBuild(Template template, string name, SourceValue written, ContentSources sources)
{
    private bool _hasBegun;

    /// <summary>
    /// Templates may refer to each other in circles: what asks while this one is built gets the tree as far as it is. Other threads wait
    /// until all of them are done.
    /// </summary>
    public void Run()
    {
        lock (sources.Unfinished)
        {
            if (_hasBegun) return;
            _hasBegun = true;
            sources.Unfinished.Add(template);
            try
            {
                AssetDraft.Create(name, written, sources, template)?.Fill();
            }
            catch
            {
                sources.Unfinished.Clear(); // or nobody would ever be the first again
                throw;
            }
            if (sources.Unfinished[0] != template) return;
            sources.Unfinished.ForEach(static built => built.Finish());
            sources.Unfinished.Clear();
        }
        sources.Checked();
    }
}
