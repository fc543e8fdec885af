import { setCatalogueLocale, setLocaleData } from '@veltrane/i18n';
import { setPlatform } from '@veltrane/keycodes';
import type { ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import { View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

import { directionOf, type Choices } from '../choices';
import { setUpPhone } from '../phone/phone';
import './gallery.css';

/** The modules in `pages/` by name. */
const pages = Object.fromEntries(
	Object.entries(import.meta.glob<{ default: ComponentType }>('../pages/*.tsx')).map(
		([path, load]) => [path.slice('../pages/'.length, -'.tsx'.length), load],
	),
);

/**
 * Shows a page of views in the chosen colour scheme, or in both if none is chosen. Without a page, shows the
 * list of pages.
 */
export async function showPage(root: HTMLElement, choices: Choices) {
	const { page = '', scheme, locale, dir = directionOf(locale) } = choices;
	const load = pages[page];
	document.title = page ? `${page} – Tessaro` : 'Pages – Tessaro';
	if (!load) {
		createRoot(root).render(<Index missing={page} />);
	} else if (!scheme) {
		createRoot(root).render(<BothSchemes page={page} />);
	} else {
		window.host = setUpPhone(choices);
		// Sets the platform and the translations, which the editor's start-up sets otherwise. The editor
		// doesn't run on these pages.
		setPlatform(choices.platform);
		const { getTranslation } = await import('@veltrane/languages');
		const texts = { ...getTranslation(locale), 'text direction\u0004ltr': [dir] };
		setCatalogueLocale(texts, locale);
		setLocaleData(texts);
		const { default: Page } = await load();
		root.className = `gallery-page gallery-page--${scheme}`;
		createRoot(root).render(
			<View {...{ dir }} style={{ flexGrow: 1 }}>
				<GestureHandlerRootView>
					<Page />
				</GestureHandlerRootView>
			</View>,
		);
	}
}

function Index({ missing }: { missing: string }) {
	return (
		<main className="gallery-index">
			<h1>Pages of views</h1>
			{missing && <p>There is no page named “{missing}”.</p>}
			<ul>
				{Object.keys(pages).map((name) => (
					<li key={name}>
						<a href={`?page=${name}`}>{name}</a>
					</li>
				))}
			</ul>
			<p>
				A page is a module of <code>preview/src/pages/</code> whose default export is a view.
			</p>
		</main>
	);
}

function BothSchemes({ page }: { page: string }) {
	const query = new URLSearchParams(location.search);
	return (
		<div className="gallery-schemes">
			{['light', 'dark'].map((scheme) => {
				query.set('scheme', scheme);
				return <iframe key={scheme} title={`${page}, ${scheme}`} src={`?${query}`} />;
			})}
		</div>
	);
}
