/*
 * Wraps a status and a body that is already read, so both readers can be called repeatedly; `ok`
 * holds from 200 to 299.
 */
import { readJson, type HttpReply } from '../../client/keel/platform';

export interface NativeReply extends HttpReply {
  text(): Promise<string>;
}

export const reply = (status: number, body: string): NativeReply => ({
  status,
  ok: status >= 200 && status < 300,
  text: async () => body,
  json: async () => readJson(body),
});
