namespace Corvel.Asset;

using System.Security;

public sealed record CachedManifestHandlerParam(string baseUrl, string crcSecureFileName, SecureString password, string platformFolder);
