/** Takes the pictures of the README: `npm run pictures -- phone/scenarios/portrait.ts`. */
import {
	block,
	emit,
	open,
	paragraphs,
	picture,
	postOf,
	scenario,
	sheets,
	tap,
	tapInto,
	wait,
} from '@veltrane/phone';
import { everything } from './everything';

const SEA = `data:image/svg+xml,${encodeURIComponent(`
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1200 800">
	<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#33406f"/><stop offset="1" stop-color="#f2a663"/></linearGradient>
	<rect width="1200" height="800" fill="url(#sky)"/>
	<circle cx="800" cy="480" r="90" fill="#ffe3b0"/>
	<rect y="500" width="1200" height="300" fill="#3c4677"/>
	<path d="M380 590h260l-40 70H420zM500 570V330l120 240zM480 570V380l-90 190z" fill="#1d2140"/>
</svg>`)}`;

const heading = (text: string) => block('heading', `<h2 class="vt-block-heading">${text}</h2>`);
const items = ['Something warm', 'Something to write with', 'An hour more than you think'];

const post = postOf(
	paragraphs(
		'The boats are <strong>still</strong>, the <em>gulls</em> are not. We left the house with a flask of tea and a map that <a href="https://site.example/about">somebody drew by hand</a>.',
	),
	block(
		'image',
		`<figure class="vt-block-image size-large"><img src="${SEA}" alt="A sailing boat at sunset"/><figcaption class="vt-element-caption">The last boat home</figcaption></figure>`,
		{ sizeSlug: 'large' },
	),
	heading('What to take along'),
	block(
		'list',
		`<ul class="vt-block-list">${postOf(...items.map((item) => block('list-item', `<li>${item}</li>`)))}</ul>`,
	),
);

scenario('portrait', async () => {
	await open(post, { ...everything, initialTitle: 'A morning by the sea' });
	picture('A post');
	await tap('A sailing boat at sunset');
	picture('A selected picture');
	await tap('Open Settings');
	picture('Its settings');
	emit(sheets().at(-1)!, 'topRequestClose');
	await wait(900);
	await tapInto(/^The boats/);
	picture('Writing');
	await tap('Add block');
	picture('The blocks');
});
