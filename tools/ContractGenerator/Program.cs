using System.IO;
using Velmora.ContractGenerator;
using Velmora.ContractGenerator.Commands;
using Velmora.ContractGenerator.Queries;
using Velmora.ContractGenerator.Schema;
using Velmora.ContractGenerator.Writing;

// ContractGenerator records|model <contract folder> <output folder>
//   records   what travels: answer records, command records, enumerations
//   model     what the client does with it: observable classes, inputs, command classes, adapters for views
if (args is not [("records" or "model") and var part, var contract, var output])
{
    Console.Error.WriteLine("Usage: ContractGenerator records|model <contract folder> <output folder>");
    return 2;
}

var faults = new Faults();
var schema = new SchemaReader(faults).Read(Files("schema", "*.graphql"));
if (faults.Found.Count == 0)
    new QueryReader(schema, faults).Read(Files("queries", "*.graphql"));
var commands = new CommandReader(faults).Read(Files("commands", "*.yaml"));

var folder = new OutputFolder(output);
if (faults.Found.Count == 0)
    faults.Try(part == "records" ? WriteRecords : WriteModel);
foreach (var fault in faults.Found)
    Console.Error.WriteLine(fault);
if (faults.Found.Count > 0)
    return 1;

folder.DeleteOthers();
Console.WriteLine($"Contract: {folder.Written} files of the {part} changed.");
return 0;

string[] Files(string kind, string pattern)
{
    var files = Directory.GetFiles(Path.Combine(contract, kind), pattern);
    Array.Sort(files, StringComparer.Ordinal);
    return files;
}

void WriteRecords()
{
    var records = new RecordWriter(schema);
    foreach (var type in schema.Types)
        folder.Add(type.Name + "DTO", records.Write(type));
    foreach (var type in schema.Enums.Where(type => type.Owner is null))
        folder.Add(type.Name, EnumWriter.Write(type));
    foreach (var record in commands.Records)
        folder.Add("Command." + record.Name, CommandRecordWriter.Write(record));
    foreach (var type in commands.SharedEnums)
        folder.Add("Command." + type.Name, CommandRecordWriter.Write(type));
}

void WriteModel()
{
    var models = new ModelWriter(schema);
    var inputs = new InputWriter(schema);
    foreach (var type in schema.Types)
        folder.Add(type.Name, type.Kind == TypeKind.Input ? inputs.Write(type) : models.Write(type));
    foreach (var type in schema.Enums.Where(type => type.Owner is not null))
        folder.Add($"{type.Owner}.{type.Name}", EnumWriter.Write(type));
    foreach (var group in commands.Groups)
        folder.Add(group.Key, CommandApiWriter.Write(group));
}
