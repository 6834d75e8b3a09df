[assembly: Engine.EngineModule]

namespace Engine;

/// <summary>Marks an assembly of the engine or its middleware: content sets the public properties of its classes.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class EngineModuleAttribute : Attribute;
