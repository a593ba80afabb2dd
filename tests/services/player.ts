/*
 * Passes JSON requests directly to the services' handle function, without a network, and remembers
 * the identity that a login returns. Routes that need a player work only after logIn, which fills
 * the headers that later calls send by default.
 */
import type { Services } from '../../services';

/** A player whose device sends requests to the services. */
export class Player {
  id = 0;
  headers: Record<string, string> = {};

  constructor(readonly services: Pick<Services, 'handle'>) {}

  /**
   * Headers that are passed replace the player's own completely, apart from the content type. An
   * answer that isn't JSON makes the call reject.
   */
  async call<Data = unknown>(
    route: string,
    body: unknown = {},
    headers = this.headers,
  ): Promise<{ code: number; data: Data; msg?: string }> {
    const answer = await this.services.handle(route, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...headers },
      body: JSON.stringify(body),
    });
    return answer.json();
  }

  /** Logs the player in, and returns his stored save. */
  async logIn(deviceKey: string): Promise<string> {
    const { uid, token } = (await this.call<Record<string, string>>('/host/login', { device_key: deviceKey })).data;
    const { data } = await this.call<{ user_id: number; resource: string }>('/api/checkUserInfo', { uid, token });
    this.id = data.user_id;
    this.headers = { uid, userId: String(this.id), Authorization: `Bearer ${token}` };
    return data.resource;
  }

  uploadSaveMadeAt(time: number, usedCodes?: string[]): Promise<{ code: number }> {
    return this.call('/api/updateUserResource', { resource: saveMadeAt(time, usedCodes) });
  }
}

/**
 * Tests compare this text exactly with the stored save. JSON.stringify leaves out usedCodes if it
 * is undefined.
 */
export const saveMadeAt = (time: number, usedCodes?: string[]): string =>
  JSON.stringify({ v: 1, netData: { playerName: '阿守', netDataDtTime: time, usedCodes }, hm: '' });
