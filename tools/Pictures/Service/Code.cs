using System.Buffers.Binary;
using System.IO;
using System.Reflection;
using System.Reflection.Emit;
using System.Text;
using System.Text.RegularExpressions;
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>Reads compiled code, to tell whether what it does has changed.</summary>
internal static partial class Code
{
    private const BindingFlags OwnMethods = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<int, OpCode> OpCodes = typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => (int)(ushort)code.Value);
    private static readonly Dictionary<MemberInfo, Piece> Pieces = Findings.Table<MemberInfo, Piece>();

    /// <summary>What a method does or a field begins with, the members that it uses, and the overrides of the objects that it makes.</summary>
    private sealed record Piece(string Print, IReadOnlyCollection<MemberInfo> Uses, IReadOnlyCollection<MethodInfo> Overrides);

    /// <summary>What a method does by itself, without what it calls.</summary>
    public static string PrintOf(MethodBase method)
    {
        lock (Pieces)
            return PieceOf(DefinitionOf(method)).Print;
    }

    /// <summary>Changes when one of the methods does, or anything that they come to.</summary>
    public static string PrintOfAll(IEnumerable<MethodBase> methods)
    {
        lock (Pieces)
            return Fingerprint.Hash(string.Concat(AllUsedBy(methods).Select(static member => PieceOf(member).Print).Order(StringComparer.Ordinal)));
    }

    /// <summary>These methods, and all methods and static fields that they can come to when they run together.</summary>
    public static IReadOnlySet<MemberInfo> AllUsedBy(IEnumerable<MethodBase> methods)
    {
        lock (Pieces)
        {
            var found = new HashSet<MemberInfo>();
            var open = new Stack<MemberInfo>(methods.Select(DefinitionOf));
            // What the objects that are made do when somebody calls a method of their base class.
            var overrides = new List<MethodInfo>();
            while (open.TryPop(out var member))
            {
                if (!found.Add(member))
                    continue;
                var piece = PieceOf(member);
                foreach (var used in piece.Uses)
                    open.Push(used);
                overrides.AddRange(piece.Overrides);
                if (open.Count > 0)
                    continue;
                foreach (var method in overrides.Where(method => found.Contains(method.GetBaseDefinition())))
                    open.Push(method);
            }
            return found;
        }
    }

    /// <summary>The engine and the libraries are not followed: what they do to a picture hardly ever changes.</summary>
    public static bool IsOurs(Type type) => type.Assembly == typeof(Code).Assembly || type.Assembly == typeof(VillagePlan).Assembly;

    private static Piece PieceOf(MemberInfo member)
    {
        if (Pieces.TryGetValue(member, out var piece))
            return piece;
        if (member is MethodBase method)
            return Pieces[member] = Read(method);
        ReadFirstValues(member.DeclaringType!);
        // Fields that get no value before anybody uses them.
        Pieces.TryAdd(member, new("", [], []));
        return Pieces[member];
    }

    private static Piece Read(MethodBase method)
    {
        var writer = new PieceWriter();
        foreach (var (code, operand) in Instructions(method))
            writer.Add(code, operand);
        return writer.Finish();
    }

    /// <summary>All static fields of a type get their values in one method, one after the other; each counts by itself.</summary>
    private static void ReadFirstValues(Type type)
    {
        if (type.TypeInitializer is not { } initializer)
            return;
        var writer = new PieceWriter();
        foreach (var (code, operand) in Instructions(initializer))
        {
            writer.Add(code, operand);
            if (code != System.Reflection.Emit.OpCodes.Stsfld || operand is not FieldInfo field || field.DeclaringType != type)
                continue;
            Pieces[field] = writer.Finish();
            writer = new();
        }
    }

    private static IEnumerable<(OpCode Code, object Operand)> Instructions(MethodBase method)
    {
        // What the runtime or the system does is not written here.
        if (method.IsAbstract || (method.MethodImplementationFlags & MethodImplAttributes.CodeTypeMask) != MethodImplAttributes.IL || method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
            yield break;
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } bytes)
        {
            // Where the program is shipped without readable code, all of it counts as one.
            yield return (System.Reflection.Emit.OpCodes.Nop, method.Module.ModuleVersionId.ToString());
            yield break;
        }
        var ofType = method.DeclaringType is { IsGenericType: true } generic ? generic.GetGenericArguments() : null;
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (var at = 0; at < bytes.Length;)
        {
            var code = OpCodes[bytes[at] == 0xFE ? 0xFE00 | bytes[at + 1] : bytes[at]];
            at += code.Size;
            var length = code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(at)),
                _ => 4,
            };
            yield return (code, code.OperandType switch
            {
                OperandType.InlineString => method.Module.ResolveString(BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(at))),
                OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineType or OperandType.InlineTok =>
                    method.Module.ResolveMember(BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(at)), ofType, ofMethod)!,
                _ => Convert.ToHexString(bytes.AsSpan(at, length)),
            });
            at += length;
        }
    }

    /// <summary>The member as it was written, without the types that were put in for its parameters.</summary>
    private static MemberInfo DefinitionOf(MemberInfo member) => member.Module.ResolveMember(member.MetadataToken)!;

    /// <summary>Collects one piece.</summary>
    private sealed class PieceWriter
    {
        private readonly StringBuilder text = new();
        private readonly HashSet<MemberInfo> uses = [];
        private readonly HashSet<MethodInfo> overrides = [];

        public void Add(OpCode code, object operand)
        {
            text.Append(code.Name).Append(' ').Append(operand is MemberInfo member ? NameOf(member) : operand).Append('\n');
            if (operand is Type || operand is not MemberInfo { DeclaringType: { } owner } used || (!IsOurs(owner) && used.Name != nameof(Assembly.GetManifestResourceStream)))
                return;
            if (!IsOurs(owner))
            {
                text.Append(Tables.Value);
                return;
            }
            if (used is MethodBase or FieldInfo { IsStatic: true })
                uses.Add(DefinitionOf(used));
            if (used is not ConstructorInfo)
                return;
            foreach (var method in ((Type)DefinitionOf(owner)).GetMethods(OwnMethods).Where(static method => method.IsVirtual))
            {
                if (IsOurs(method.GetBaseDefinition().DeclaringType!) && !method.IsFinal)
                    overrides.Add(method);
                else if (method.GetBaseDefinition().DeclaringType != typeof(object))
                    // Whoever walks through a list calls this by an interface of others.
                    uses.Add(method);
            }
        }

        public Piece Finish() => new(Fingerprint.Hash(text.ToString()), uses, overrides);
    }

    /// <summary>The compiler numbers what has no name of its own, and numbers it anew when something else comes in between.</summary>
    private static string NameOf(MemberInfo member)
    {
        var name = Numbering().Replace($"{member.DeclaringType}.{member}", "");
        return member is MethodBase method && member.Name.Contains(">b__", StringComparison.Ordinal) ? name + PieceOf(DefinitionOf(method)).Print : name;
    }

    [GeneratedRegex(@"(?<=__|DisplayClass|\|)\d+(_\d+)?")]
    private static partial Regex Numbering();

    /// <summary>The texts inside the program, for code that reads them by itself.</summary>
    private static readonly Lazy<string> Tables = new(static () =>
    {
        var assembly = typeof(Code).Assembly;
        return Fingerprint.Hash(string.Concat(assembly.GetManifestResourceNames().Order(StringComparer.Ordinal).Select(name =>
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
            return reader.ReadToEnd();
        })));
    });
}
