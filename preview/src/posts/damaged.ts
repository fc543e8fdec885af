/** A post with content that other editors, plug-ins and accidents may leave. None of it may be lost. */
export const damaged = `<!-- vt:paragraph -->
<p>This paragraph is sound. What follows isn’t, and comes back letter for letter.</p>
<!-- /vt:paragraph -->

<!-- vt:heading -->
<div class="headline">A heading that somebody rewrote by hand</div>
<!-- /vt:heading -->

<!-- vt:harbour/tide-table {"port":"Saltby"} -->
<div class="tide-table">High tide at 06:12</div>
<!-- /vt:harbour/tide-table -->

<!-- vt:table -->
<figure class="vt-block-table"><table><tbody><tr><td>A table</td><td>that only a browser edits</td></tr></tbody></table></figure>
<!-- /vt:table -->

<p>Text from before there were <b>blocks</b>.</p>

<!-- vt:group -->
<div class="vt-block-group"><!-- vt:harbour/weather /-->

<!-- vt:image -->
<figure class="vt-block-image"><img src="/media/gone.jpg" alt="A picture that is gone"/></figure>
<!-- /vt:image --></div>
<!-- /vt:group -->

<!-- vt:block {"ref":999} /-->

<!-- vt:paragraph {"align":"center -->
<p>A paragraph whose comment broke off.</p>
<!-- /vt:paragraph -->

<!-- vt:separator -->
<hr class="vt-block-separator has-alpha-channel-opacity"/>
<!-- /vt:separator -->

<!-- vt:paragraph -->
<p>A paragraph without its closer.</p>`;
