/** Creates a random id that can't be guessed. Players log in with it. */
export function createSecretId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(24));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
