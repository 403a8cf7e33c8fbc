/*
 * Encrypt and Decrypt share one layout: a byte array whose head holds salt, nonce and tag, with
 * the cipher text behind it. Both derive the AES-GCM key from the pass phrase and the salt in that
 * head, so only the pass phrase has to be kept elsewhere.
 */
using System.Security.Cryptography;
using System.Text;

namespace DODezade.Utilities;

/// <summary>Enciphers texts with a pass phrase; a changed text is noticed. Base64 of salt, nonce, tag and cipher text.</summary>
public static class StringCipher
{
    /// <summary>Bits.</summary>
    private const int Keysize = 256;
    private const int DerivationIterations = 1000;

    private const int SaltLength = 32;
    private const int NonceLength = 12;
    private const int TagLength = 16;
    /// <summary>
    /// 32 + 12 + 16 = 60 bytes; a text of 5 bytes makes 65, which is 88 characters of Base64.
    /// </summary>
    private const int HeadLength = SaltLength + NonceLength + TagLength;

    public static string Encrypt(string plainText, string passPhrase)
    {
        var plain = Encoding.UTF8.GetBytes(plainText);
        var result = new byte[HeadLength + plain.Length];
        // Has to come before MakeCipher, which reads the salt from here. Fresh values make equal
        // texts come out different.
        RandomNumberGenerator.Fill(result.AsSpan(0, SaltLength + NonceLength));
        using var cipher = MakeCipher(result, passPhrase);
        cipher.Encrypt(Nonce(result), plain, result.AsSpan(HeadLength), Tag(result));
        return Convert.ToBase64String(result);
    }

    /// <exception cref="FormatException">The text is no Base64.</exception>
    /// <exception cref="CryptographicException">It is too short, was changed, or belongs to another pass phrase.</exception>
    public static string Decrypt(string cipherText, string passPhrase)
    {
        var stored = Convert.FromBase64String(cipherText);
        // Exactly 60 bytes pass: that is an enciphered empty text.
        if (stored.Length < HeadLength)
            throw new CryptographicException("The enciphered text is too short.");
        var plain = new byte[stored.Length - HeadLength];
        using var cipher = MakeCipher(stored, passPhrase);
        // Throws when the tag does not match, so no changed text is returned.
        cipher.Decrypt(Nonce(stored), stored.AsSpan(HeadLength), Tag(stored), plain);
        return Encoding.UTF8.GetString(plain);
    }

    private static AesGcm MakeCipher(byte[] stored, string passPhrase) => new(
        Rfc2898DeriveBytes.Pbkdf2(passPhrase, stored.AsSpan(0, SaltLength), DerivationIterations, HashAlgorithmName.SHA256, Keysize / 8), TagLength);

    /// <summary>
    /// A view into the array and no copy, as is Tag: Encrypt writes the tag straight into its
    /// result.
    /// </summary>
    private static Span<byte> Nonce(byte[] stored) => stored.AsSpan(SaltLength, NonceLength);

    private static Span<byte> Tag(byte[] stored) => stored.AsSpan(SaltLength + NonceLength, TagLength);
}
