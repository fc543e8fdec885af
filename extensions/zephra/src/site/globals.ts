/** Returns a global variable, which the web page around the editor or the plug-in's set-up has written. */
export const readGlobal = <Value>(name: string): Value | undefined =>
	Reflect.get(globalThis, name) as Value | undefined;

export const writeGlobal = (name: string, value: unknown): void =>
	void Reflect.set(globalThis, name, value);
