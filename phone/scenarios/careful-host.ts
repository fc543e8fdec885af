/** The host that docs/hosting.md describes: what is written on the phone and elsewhere is never lost. */
import { host, mount, unmount } from '@veltrane/phone';

export interface Text {
	html: string;
	title: string;
}

export interface Version extends Text {
	version: number;
}

/** What the app keeps of the post on the phone's disk. */
export interface PostRecord extends Version {
	isStored: boolean;
	sent?: Text;
}

/** Each request fails if it gets no answer within half a minute. */
export interface Site {
	load(): Promise<Version>;
	/** Returns the version after `known` with which somebody has stored the text, if there is one. */
	find(text: Text, known: number): Promise<number | undefined>;
	/** Replaces the version `known` by the text, and returns the new version. Fails if there is a newer one. */
	store(text: Text, known: number): Promise<number>;
}

/** Passes the time from a failure to the next attempt. */
const pause = () => new Promise<void>((resolve) => void setTimeout(resolve, 3000));

const textOf = ({ html, title }: Text): Text => ({ html, title });

export const isSame = (one: Text, other?: Text): boolean =>
	one.html === other?.html && one.title === other.title;

/** The app from its start to its end. Only the disk outlives it. */
export class CarefulHost {
	/** The site's version, while the user is asked which of the two to keep. */
	question: Version | undefined;
	/** The site's version, until the editor has said that nobody has written here. */
	private newer: Version | undefined;
	/** How many answers of the editor are on their way. One that was given before `take` has the former text. */
	private awaited = 0;
	private isMounted = false;
	private isComparing = false;
	private isEnded = false;
	private timer: ReturnType<typeof setTimeout> | undefined;

	constructor(
		private site: Site,
		private disk: { post?: PostRecord },
		private note: (what: string, detail?: unknown) => void,
	) {}

	private keep(post: PostRecord) {
		if (!this.isEnded) this.disk.post = post;
	}

	async open(): Promise<void> {
		if (this.disk.post?.isStored !== false) {
			const post = await this.site.load().catch(() => this.disk.post);
			if (!post) return pause().then(() => (this.isEnded ? undefined : this.open()));
			this.keep({ ...textOf(post), version: post.version, isStored: true });
		}
		if (this.isEnded) return;
		host.answer({
			editorDidMount: () => {
				this.isMounted = true;
				void this.compare();
			},
			editorDidAutosave: () => {
				clearTimeout(this.timer);
				this.timer = setTimeout(() => this.ask(), 1000);
			},
			provideToNative_Html: (html, title, isChanged) => this.receive({ html, title }, isChanged),
		});
		const { html, title } = this.disk.post!;
		mount({ initialData: html, initialTitle: title, locale: 'en' });
	}

	ask() {
		if (!this.isMounted || this.isEnded) return;
		this.awaited++;
		host.send('requestGetHtml');
	}

	private receive(text: Text, isChanged: boolean) {
		if (!this.isMounted || this.isEnded) return;
		// The editor also hands over the post unasked, when it is shown as HTML.
		this.awaited = Math.max(0, this.awaited - 1);
		if (isChanged && !isSame(text, this.disk.post)) {
			this.note('written', text.html);
			this.newer = undefined;
			this.keep({ ...this.disk.post!, ...text, isStored: false });
			void this.compare();
		} else if (this.newer && this.awaited === 0) {
			this.take(this.newer);
			this.newer = undefined;
		}
	}

	/** Takes the site's version as soon as the editor has said that nobody has written here. */
	private replaceBy(theirs: Version) {
		this.newer = theirs;
		this.ask();
	}

	/** Takes the site's version, in the record and in the editor. */
	private take({ html, title, version }: Version) {
		this.note('takes', version);
		this.keep({ html, title, version, isStored: true });
		host.send('updateHtml', { html });
		host.send('setTitle', { title });
	}

	/** Compares the post with that of the site, and stores it if nobody has written elsewhere. */
	async compare(): Promise<void> {
		if (!this.isMounted || this.isComparing || this.question || this.isEnded) return;
		this.isComparing = true;
		try {
			const theirs = await this.site.load();
			const { sent: unanswered, version: known } = this.disk.post!;
			if (unanswered && theirs.version !== known) {
				const version = await this.site.find(unanswered, known);
				const post = this.disk.post!;
				if (version) this.keep({ ...textOf(post), version, isStored: isSame(post, unanswered) });
			}
			if (this.isEnded) return;
			const mine = this.disk.post!;
			if (theirs.version !== mine.version) {
				if (mine.isStored) {
					this.replaceBy(theirs);
				} else {
					this.note('question', theirs.html);
					this.question = theirs;
				}
			} else if (!mine.isStored) {
				const sent = textOf(mine);
				this.keep({ ...mine, sent });
				const version = await this.site.store(sent, mine.version);
				this.note('stored', version);
				const post = this.disk.post!;
				this.keep({ ...textOf(post), version, isStored: isSame(post, sent) });
				host.send('postHasBeenJustSaved');
			}
		} catch {
			await pause();
			this.isComparing = false;
			return this.compare();
		}
		this.isComparing = false;
		if (!this.disk.post!.isStored) return this.compare();
	}

	/** Called when the user has answered the question. */
	choose(isMine: boolean) {
		const theirs = this.question!;
		this.question = undefined;
		if (isMine) {
			this.keep({ ...this.disk.post!, version: theirs.version });
			void this.compare();
		} else {
			this.keep({ ...this.disk.post!, isStored: true });
			this.replaceBy(theirs);
		}
	}

	/** Ends the app at once, as phones do. */
	end() {
		this.isEnded = true;
		clearTimeout(this.timer);
		unmount();
	}
}
