/** Buttons and grey looks. */
export class UIMgr {}
