/** A value that a hosting page, or the set-up, keeps for the whole runtime. */
export const readGlobal = <Value>(name: string): Value | undefined =>
	Reflect.get(globalThis, name) as Value | undefined;

export const writeGlobal = (name: string, value: unknown): void =>
	void Reflect.set(globalThis, name, value);
