import type { Host } from '../host/host';
import type { Upload } from '../host/uploads';

/** Lists the files that aren't on the site yet, with controls to pause, fail, restart or remove each upload. */
export function UploadControls({ host, uploads }: { host: Host; uploads: readonly Upload[] }) {
	if (!uploads.length) return null;
	const control = (label: string, act: () => void) => (
		<button type="button" onClick={act}>
			{label}
		</button>
	);
	return (
		<section className="uploads">
			<h2>Uploads</h2>
			{uploads.map(({ mediaId, name, state, progress }) => (
				<div key={mediaId} className="upload">
					<span>
						{name} <small>{state}</small>
					</span>
					<progress value={progress} />
					{state === 'uploading' && control('Pause', () => host.uploads.pause(mediaId))}
					{state === 'uploading' && control('Fail', () => host.uploads.fail(mediaId))}
					{state === 'paused' && control('Go on', () => host.uploads.resume(mediaId))}
					{state === 'failed' && control('Try again', () => host.uploads.resume(mediaId))}
					{control('Cancel', () => host.uploads.reset(mediaId))}
				</div>
			))}
		</section>
	);
}
