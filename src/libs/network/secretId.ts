/** An id that nobody can guess: whoever knows it is logged in. */
export function createSecretId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(24));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
