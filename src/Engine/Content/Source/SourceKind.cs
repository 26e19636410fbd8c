/*
 * Tells which shape a written value has, and so how to read it.
 */
namespace Engine.Content.Source;

public enum SourceKind { None, Flag, Number, Text, List, Record }
