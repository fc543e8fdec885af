import axe from 'axe-core';

/** What `axe-core` holds against the page as it is now, a line for each element; `exclude` are selectors. */
export async function findBarriers(...exclude: string[]): Promise<string[]> {
	const { violations } = await axe.run(
		{ include: [document.body], exclude },
		{
			// These ask for a whole page's landmarks, which the page around a test's view doesn't have.
			rules: { region: { enabled: false } },
		},
	);
	return violations.flatMap(({ id, nodes }) =>
		nodes.map(({ html, failureSummary }) => `${id}: ${html} ${failureSummary}`),
	);
}
