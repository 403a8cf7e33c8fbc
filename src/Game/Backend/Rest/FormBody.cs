/*
 * Encodes the form part of a request body, which CallApi asks for with POST, PUT and PATCH. Fields
 * alone become escaped pairs joined by "&" and leave contentType as it is; with a file, everything
 * becomes multipart.
 */
using System.IO;
using System.Net.Http;
using System.Text;
using RestAPI.Client;

namespace Velmora.Game.Backend.Rest;

/// <summary>Fields and files as a browser's form sends them.</summary>
internal static class FormBody
{
    /// <summary>Null without any. Files change the type of the content.</summary>
    public static byte[]? Of(IReadOnlyDictionary<string, string> fields, IReadOnlyList<FileParameter> files, ref string contentType)
    {
        if (files.Count == 0)
            return fields.Count == 0 ? null : Encoding.UTF8.GetBytes(ApiClient.JoinPairs(fields));

        // The header and the body must carry the same boundary, or the receiver can't split the
        // parts.
        var boundary = Guid.NewGuid().ToString("N");
        contentType = $"multipart/form-data; boundary={boundary}";
        using var form = new MultipartFormDataContent(boundary);
        foreach (var (name, value) in fields)
            form.Add(new StringContent(value), name);
        foreach (var file in files)
        {
            // The overload with a file name doesn't accept null.
            if (file.FileName is null)
                form.Add(new ByteArrayContent(file.Content), file.Name);
            else
                form.Add(new ByteArrayContent(file.Content), file.Name, file.FileName);
        }

        using var body = new MemoryStream();
        form.CopyTo(body, context: null, cancellationToken: default);
        return body.ToArray();
    }
}
