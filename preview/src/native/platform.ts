type Choices<Value> = { ios?: Value; android?: Value; native?: Value; default?: Value };

let system: 'ios' | 'android' = 'android';

/** The platform of the simulated phone. */
export const Platform = {
	get OS() {
		return system;
	},
	Version: 0,
	constants: {},
	isPad: false,
	isTV: false,
	isTesting: false,
	select: <Value>(choices: Choices<Value>) =>
		system in choices ? choices[system] : (choices.native ?? choices.default),
};

export function setPlatform(os: 'ios' | 'android'): void {
	system = os;
}
