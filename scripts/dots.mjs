/** Prints a dot for each file of tests that has ended, by which `steps.mjs` knows that the tests go on. */
export default class Dots {
	onTestModuleEnd() {
		process.stdout.write('.');
	}
}
