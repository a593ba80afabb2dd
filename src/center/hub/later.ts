import { hubPart } from './part';

export const later = hubPart({});
