import { hubPart } from './part';

export const start = hubPart({});
