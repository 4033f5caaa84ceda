import { Button, ScreenFrame } from '@renderer/kit';
import { Component, type ReactNode } from 'react';

/** Keeps the rest of the window working when a screen cannot be drawn, and says so in its place. */
export class ScreenStopped extends Component<{ children: ReactNode }, { error: Error | null }> {
  override state = { error: null };

  static getDerivedStateFromError(error: Error) {
    return { error };
  }

  override render() {
    const { error } = this.state as { error: Error | null };
    if (!error) return this.props.children;
    return (
      <ScreenFrame>
        <div className="screen-stopped" role="alert">
          <b>This screen stopped</b>
          <p>Your campaign is safe: everything is stored the moment you leave a field.</p>
          <p className="hint">{error.message}</p>
          <Button onClick={() => this.setState({ error: null })}>Show it again</Button>
        </div>
      </ScreenFrame>
    );
  }
}
