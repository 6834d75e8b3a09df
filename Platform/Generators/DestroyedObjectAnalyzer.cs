/*
 * Reports HOST004 where a null test that sees only the reference is used on a type derived from
 * EngineObject or BindingObject. Roslyn hands Check the registered kinds of operation; Check finds
 * the form and the tested type, and CanBeDestroyed decides by that type.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Generators;

/// <summary>
/// A destroyed engine object or wrapper equals null while references to it remain. <c>?.</c>, <c>??</c> and <c>is null</c>
/// look at the reference alone and take it for alive, so they are refused. <c>ReferenceEquals</c> says that this is meant.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class DestroyedObjectAnalyzer : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Missed = Rules.Refuse("HOST004", "'{0}' takes a destroyed {1} for alive: compare with '== null', or write 'Alive()' before '?.' and '??'");

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Missed];

    public override void Initialize(AnalysisContext context)
    {
        // Check may run on several threads at once, so it must keep no state between calls.
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(Check, OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment, OperationKind.ConstantPattern);
    }

    /// <summary>
    /// An exempt operation falls through to the last arm, whose null type is never reported. "is
    /// not null" is caught too, as it holds the same constant pattern, while "== null" is a binary
    /// operation and is not registered. "??=" has no exemptions.
    /// </summary>
    private static void Check(OperationAnalysisContext context)
    {
        (string form, ITypeSymbol? type) = context.Operation switch
        {
            IConditionalAccessOperation access when !IsAliveOrNull(access.Operation) => ("?.", access.Operation.Type),
            ICoalesceOperation choice when !IsAliveOrNull(choice.Value) && !Throws(choice.Syntax) => ("??", choice.Value.Type),
            ICoalesceAssignmentOperation assignment => ("??=", assignment.Target.Type),
            IConstantPatternOperation { Value.ConstantValue: { HasValue: true, Value: null } } pattern => ("is null", pattern.InputType),
            _ => ("", null),
        };
        if (CanBeDestroyed(type))
            context.ReportDiagnostic(Diagnostic.Create(Missed, context.Operation.Syntax.GetLocation(), form, type!.Name));
    }

    /// <summary>Look-ups give no destroyed objects.</summary>
    private static bool IsAliveOrNull(IOperation value) => value switch
    {
        IConversionOperation conversion => IsAliveOrNull(conversion.Operand),
        IConditionalAccessOperation access => IsAliveOrNull(access.WhenNotNull),
        IInvocationOperation { TargetMethod.Name: var name } =>
            name == "Alive" || name.StartsWith("GetComponent", StringComparison.Ordinal) || name.StartsWith("Find", StringComparison.Ordinal),
        _ => false,
    };

    /// <summary><c>loaded ?? throw</c> asks whether there has ever been one.</summary>
    private static bool Throws(SyntaxNode choice) => choice is BinaryExpressionSyntax both && both.Right.IsKind(SyntaxKind.ThrowExpression);

    /// <summary>
    /// Climbs the base types and compares names alone, without the namespace: for Enemy :
    /// EngineObject the second step matches. The climb ends with null, hence false. A type
    /// parameter counts if one of its constraints does, as in where T : EngineObject.
    /// </summary>
    private static bool CanBeDestroyed(ITypeSymbol? type) => type switch
    {
        null => false,
        ITypeParameterSymbol parameter => parameter.ConstraintTypes.Any(CanBeDestroyed),
        _ => type.Name is "EngineObject" or "BindingObject" || CanBeDestroyed(type.BaseType),
    };
}
