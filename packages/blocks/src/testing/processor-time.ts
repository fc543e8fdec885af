/** Returns how many milliseconds the processor works on a function, whatever else the machine does. */
export function processorTime(run: () => void): number {
	const start = process.cpuUsage();
	run();
	const { user, system } = process.cpuUsage(start);
	return (user + system) / 1000;
}
