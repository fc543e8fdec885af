import axe from 'axe-core';

/**
 * Returns the accessibility problems that `axe-core` finds in the page, one per element. `exclude` contains
 * selectors.
 */
export async function findBarriers(...exclude: string[]): Promise<string[]> {
	const { violations } = await axe.run(
		{ include: [document.body], exclude },
		{
			// This rule requires landmarks around all content, which a page with a single tested view doesn't
			// have.
			rules: { region: { enabled: false } },
		},
	);
	return violations.flatMap(({ id, nodes }) =>
		nodes.map(({ html, failureSummary }) => `${id}: ${html} ${failureSummary}`),
	);
}
