/*
 * Reports code in one folder that names something declared in a folder further down layers.txt
 * (HOST005), and types in folders that the list lacks (HOST006). At the start of a compilation
 * Layers gives each source file a folder and a rank, the index of its line. CheckDeclaration then
 * looks at the types in declarations and CheckUse at operations in code; both leave the comparison
 * of ranks to Above.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Generators;

/// <summary>Holds the folders of a project in the order that its layers.txt gives: none names what a later line declares.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LayerAnalyzer : DiagnosticAnalyzer
{
    private const string FileName = "layers.txt";

    private static readonly DiagnosticDescriptor Upwards = Rules.Refuse("HOST005", "{0} may not name {1} of {2}, which stands after it in " + FileName);
    private static readonly DiagnosticDescriptor Unlisted = Rules.Refuse("HOST006", "The folder {0} has no place in " + FileName);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Upwards, Unlisted];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(static start =>
        {
            // A project without the list gets no actions, so neither rule applies to it.
            if (start.Options.AdditionalFiles.FirstOrDefault(file => Path.GetFileName(file.Path) == FileName) is not { } list)
                return;
            // Filled once here and only read afterwards, so the concurrent actions can share it
            // without a lock.
            var layers = new Layers(list, start.Compilation);
            start.RegisterSymbolAction(layers.CheckDeclaration, SymbolKind.NamedType, SymbolKind.Field, SymbolKind.Method);
            start.RegisterOperationAction(
                layers.CheckUse, OperationKind.Invocation, OperationKind.ObjectCreation, OperationKind.FieldReference, OperationKind.PropertyReference,
                OperationKind.MethodReference, OperationKind.EventReference, OperationKind.TypeOf, OperationKind.IsType, OperationKind.TypePattern,
                OperationKind.DeclarationPattern, OperationKind.RecursivePattern);
        });
    }

    private sealed class Layers
    {
        /// <summary>The rank is -1 in a folder that is not listed.</summary>
        private readonly Dictionary<SyntaxTree, (string Folder, int Rank)> _places = [];

        internal Layers(AdditionalText list, Compilation compilation)
        {
            // Keeps the separator at the end: /game/layers.txt gives /game/.
            string root = list.Path.Substring(0, list.Path.Length - FileName.Length);
            // Comment lines are dropped before counting, so they do not shift the ranks. Folders
            // on one line, parted by spaces, share a rank and may name each other.
            string[][] lines = [.. list.GetText()!.ToString().Split('\n').Where(line => !line.StartsWith("#", StringComparison.Ordinal)).Select(line => line.Split(' '))];
            // A file outside the list's folder gets no place: it is not checked, and others may
            // name what it declares.
            foreach (SyntaxTree file in compilation.SyntaxTrees.Where(file => file.FilePath.StartsWith(root, StringComparison.Ordinal)))
            {
                // Only the first folder below the root counts: Window/Input/Keys.cs belongs to
                // Window. A file directly in the root yields its own name as the folder.
                string folder = file.FilePath.Substring(root.Length).Split('/')[0];
                _places[file] = (folder, Array.FindIndex(lines, line => line.Contains(folder)));
            }
        }

        internal void CheckDeclaration(SymbolAnalysisContext context)
        {
            // The type itself is among them because a partial type can lie in several folders: its
            // part in the earlier layer is then reported for the part in the later one.
            IEnumerable<ISymbol?> named = context.Symbol switch
            {
                INamedTypeSymbol type => [type, type.BaseType, .. type.Interfaces],
                IFieldSymbol field => [field.Type],
                IMethodSymbol method => [method.ReturnType, .. method.Parameters.Select(parameter => parameter.Type)],
                _ => [],
            };
            foreach (Location place in context.Symbol.Locations)
            {
                // Asked for types only, so that members do not repeat the report.
                if (context.Symbol is INamedTypeSymbol && PlaceOf(place) is { Rank: -1 } unlisted)
                    context.ReportDiagnostic(Diagnostic.Create(Unlisted, place, unlisted.Folder));
                foreach (ISymbol? symbol in named)
                {
                    if (PlaceOf(place) is { } from && Above(from.Rank, symbol) is { } found)
                        context.ReportDiagnostic(Diagnostic.Create(Upwards, place, from.Folder, found.Name, found.Folder));
                }
            }
        }

        internal void CheckUse(OperationAnalysisContext context)
        {
            // For a member this is the member itself, judged by where it is declared; for a
            // creation it is the created type.
            ISymbol? named = context.Operation switch
            {
                IInvocationOperation call => call.TargetMethod,
                IMemberReferenceOperation reference => reference.Member,
                ITypeOfOperation typeOf => typeOf.TypeOperand,
                IIsTypeOperation test => test.TypeOperand,
                IPatternOperation pattern => pattern.NarrowedType,
                var other => other.Type,
            };
            if (_places.TryGetValue(context.Operation.Syntax.SyntaxTree, out var from) && Above(from.Rank, named) is { } found)
                context.ReportDiagnostic(Diagnostic.Create(Upwards, context.Operation.Syntax.GetLocation(), from.Folder, found.Name, found.Folder));
        }

        /// <summary>
        /// Null for symbols from referenced assemblies, which have no source tree, and for files
        /// outside the root.
        /// </summary>
        private (string Folder, int Rank)? PlaceOf(Location place) => place.SourceTree is { } file && _places.TryGetValue(file, out var found) ? found : null;

        /// <summary>The symbol, or one that it is made of, if a later layer declares it.</summary>
        private (string Name, string Folder)? Above(int rank, ISymbol? symbol)
        {
            // An unlisted folder has no order to keep; with its -1, each listed folder would seem
            // to stand after it.
            if (symbol is null || rank < 0)
                return null;
            foreach (Location place in symbol.Locations)
            {
                // Strictly greater, so a folder may name itself and those on its own line. An
                // unlisted declaration has -1 and is not reported here.
                if (PlaceOf(place) is { } declared && declared.Rank > rank)
                    return (symbol.Name, declared.Folder);
            }
            // Looks inside types that have no later place themselves: for List<Enemy[]> it goes
            // from the list to the array to Enemy, and the report names Enemy.
            ImmutableArray<ITypeSymbol> parts = symbol switch
            {
                IArrayTypeSymbol array => [array.ElementType],
                INamedTypeSymbol type => type.TypeArguments,
                IMethodSymbol method => method.TypeArguments,
                _ => [],
            };
            foreach (ITypeSymbol part in parts)
            {
                if (Above(rank, part) is { } found)
                    return found;
            }
            return null;
        }
    }
}
