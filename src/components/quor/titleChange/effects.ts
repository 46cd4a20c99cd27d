/**
 * Draws a looping celebration on a canvas. `scatter` rolls all random values once, and the
 * function it returns works out each frame from those and the seconds alone, so it keeps no state
 * between frames and can be called for any moment. Confetti and beams repeat every 4 seconds and
 * stars every 3, each shifted by its own delay.
 */
const COLOURS = ['#4892e1', '#FFD700', '#FF6B6B', '#52C41A', '#722ED1', '#FF8C00', '#8A2BE2']

const between = (from: number, to: number) => from + Math.random() * (to - from)
const many = <T>(count: number, make: (index: number) => T) => Array.from({ length: count }, (_, index) => make(index))

/** Scatters confetti, stars and beams of light. Returns a function that draws them as they are after some seconds. */
export function scatter() {
  const confetti = many(50, () => ({
    x: between(0, 100),
    y: between(0, 100),
    colour: COLOURS[Math.floor(between(0, COLOURS.length))]!,
    size: between(4, 12),
    speed: between(1, 3),
    angle: between(0, 2 * Math.PI),
    turn: between(-2.5, 2.5),
    delay: between(0, 3),
    round: Math.random() < 0.5,
  }))
  const stars = many(8, () => ({
    x: between(0, 100),
    y: between(0, 100),
    size: Math.floor(between(10, 18)),
    delay: between(0, 2),
    speed: between(0.5, 1),
  }))
  const beams = many(3, (index) => ({ delay: index }))

  return (context: CanvasRenderingContext2D, width: number, height: number, seconds: number) => {
    /** Calls `draw` with the origin at a place, which is given in per cent of the area. */
    function at(x: number, y: number, opacity: number, draw: () => void) {
      // Saving and restoring keeps the shift, opacity, rotation and scale of one shape from
      // reaching the next.
      context.save()
      context.translate((x * width) / 100, (y * height) / 100)
      // The opacities passed in can fall below 0, as for confetti older than 3 seconds; such
      // shapes become invisible.
      context.globalAlpha = Math.max(0, opacity)
      draw()
      context.restore()
    }
    context.clearRect(0, 0, width, height)

    for (const { x, y, colour, size, speed, angle, turn, delay, round } of confetti) {
      // With y 40, speed 2 and delay 1, second 6 gives time 6 % 4 - 1 = 1: the piece has fallen to
      // 40 + 2 * 1 * 20 = 80 per cent, at opacity 2/3.
      const time = (seconds % 4) - delay
      const fallen = y + speed * time * 20
      if (time < 0 || fallen > 100) continue
      at(x + 10 * Math.sin(2 * time), fallen, 1 - time / 3, () => {
        context.rotate(angle + turn * time)
        context.fillStyle = colour
        context.beginPath()
        if (round) context.arc(0, 0, size, 0, 2 * Math.PI)
        else context.rect(-size / 2, -size / 2, size, size)
        context.fill()
      })
    }

    for (const { x, y, size, delay, speed } of stars) {
      const time = (seconds % 3) - delay
      if (time < 0) continue
      // A star of speed 1 is brightest and largest after half a second. From 1 to 2 seconds the
      // sine is negative, which hides it.
      const light = Math.sin(Math.PI * time * speed)
      at(x, y, light, () => {
        context.scale(2 + 0.5 * light, 2 + 0.5 * light)
        context.font = `${size}px Arial, sans-serif`
        context.textAlign = 'center'
        context.textBaseline = 'middle'
        context.fillStyle = '#FFD700'
        context.fillText('★', 0, 0)
      })
    }

    for (const { delay } of beams) {
      const time = (seconds % 4) - delay
      if (time < 0) continue
      // A beam crosses in 2 seconds, brightest halfway, and has faded out when `way` stays at 1.
      // The last one starts at second 2, so it ends just as the loop does.
      const way = Math.min(1, 0.5 * time)
      at(100 * way - 50, 100 * way - 50, way < 0.5 ? 2 * way : 2 * (1 - way), () => {
        context.rotate(Math.PI / 6)
        const light = context.createLinearGradient(-100, 0, 100, 0)
        light.addColorStop(0, 'rgb(255 255 255 / 0)')
        light.addColorStop(0.5, 'rgb(255 255 255 / 0.8)')
        light.addColorStop(1, 'rgb(255 255 255 / 0)')
        context.fillStyle = light
        context.fillRect(-100, -50, 200, 100)
      })
    }
  }
}
