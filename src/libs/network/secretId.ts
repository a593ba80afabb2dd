/** Creates a random id. Players log in with it, so it must be impossible to guess. */
export function createSecretId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(24));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
